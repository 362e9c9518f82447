using KzmGameService.Server;
using ServerDatas;
using Zemvora2;

namespace KzmGameService;

// A request whose answer was lost may have taken effect. Whoever makes it again sends the same bytes, which the server knows.
public abstract partial class KzmServerRequestManager
{
    LostAnswers? _lostAnswers;
    bool _areBalancesInDoubt;

    LostAnswers Lost => _lostAnswers ??= new();

    /// <summary>The call of this batch entry was sent, and nobody knows whether the server has carried it out.</summary>
    public bool IsInDoubt(JsonNode entry) => Lost.Holds(entry);

    /// <summary>The caller has fetched what came of its unanswered calls of these kinds, so the next one is a new wish.</summary>
    public void ForgetLostAnswers(params EServerMethod[] apis) => Lost.ForgetAll(apis);

    /// <summary>Queues the call whose arguments were added, and which the entry shows.</summary>
    void Request(EServerMethod api, JsonNode entry, Callback? callback)
    {
        var entries = api == EServerMethod.BATCH ? EntriesOf(entry["args"]["batch_list"].Value) : [entry];
        if (Lost.Claim(entries) is { } earlier)
        {
            Repeat(earlier, entries, callback);
            return;
        }
        var form = MakeForm();
        Enqueue(
            new(api, form, callback)
            {
                ignoreSendingOfflineData = IgnoreSendingOfflineData,
                Errand = new(api, form, entries),
            }
        );
    }

    static IReadOnlyList<JsonNode> EntriesOf(string batch) => JsonNode.TryParse(batch, out var list) ? list.Items : [];

    /// <summary>Settles the earlier request first. Those of the entries that it doesn't cover follow as a batch.</summary>
    void Repeat(Errand earlier, IReadOnlyList<JsonNode> entries, Callback? callback)
    {
        var rest = earlier.Leaves(entries);
        Enqueue(new(earlier.Api, earlier.Form, AfterEarlier));

        void AfterEarlier(bool isSuccess)
        {
            if (isSuccess && rest.Count > 0)
                Zemvora2.Server.Instance.batch(Finish, rest);
            else if (!isSuccess && _modelData.error is { IsFromServer: true })
                AfterRefusal();
            else
                Finish(isSuccess);
        }

        // The earlier request has had no effect and never will.
        void AfterRefusal()
        {
            Lost.Forget(earlier);
            if (earlier.IsFor(entries))
                callback?.Invoke(false);
            else
                Zemvora2.Server.Instance.batch(callback, entries);
        }

        // After a failure the caller will come with the same entries again, and the earlier ones must still count as paid.
        void Finish(bool isSuccess)
        {
            if (isSuccess)
                Lost.Forget(earlier);
            else
                earlier.IsClaimed = false;
            callback?.Invoke(isSuccess);
        }
    }

    void NoteOutcome(ServerRequestData request, Error? error, bool wasSent)
    {
        if (request.Errand is not { } errand)
            return;
        if (error is null or { IsFromServer: true })
            Lost.Settle(errand);
        else if (wasSent && userId is not null)
        {
            Lost.Add(errand);
            _areBalancesInDoubt |= !errand.IsDebt; // which the game repeats by itself
        }
    }

    /// <summary>The server answers again, so it is asked what a lost answer may have changed.</summary>
    void RefreshBalancesInDoubt()
    {
        if (!_areBalancesInDoubt || userId is null)
            return;
        _areBalancesInDoubt = false;
        foreach (var api in (EServerMethod[])[EServerMethod.USERATTR, EServerMethod.ITEM])
        {
            ClearParam();
            AddParam(EServerRequestParameter.USER_ID, userId);
            Enqueue(new(api, MakeForm(), isSuccess => _areBalancesInDoubt |= !isSuccess) { IsQuiet = true });
        }
    }
}
