using System.Text;
using KzmGameService.Server;
using Zemvora2;

namespace KzmGameService;

/// <summary>
/// The player's requests that went out and got no answer. For a while, the same wish again means the same request. Later, or after
/// the title has shown what the player has, it is a new wish; only debts stay until they are settled, in the preferences too.
/// </summary>
sealed class LostAnswers
{
    const string DebtsKey = "UNANSWERED_ITEM_USES";

    /// <summary>The server remembers no more.</summary>
    const int MostKept = 16;

    static readonly TimeSpan _memory = TimeSpan.FromMinutes(10);

    readonly List<Errand> _errands = [];
    string? _debtsOf;

    /// <summary>The debts are those of whoever is logged in now.</summary>
    List<Errand> Errands
    {
        get
        {
            if (ServerModel.Instance.user_id is { } player && player != _debtsOf)
            {
                _debtsOf = player;
                _errands.Clear();
                _errands.AddRange(LoadDebts());
            }
            _errands.RemoveAll(static errand => !errand.IsDebt && Time.Clock.GetElapsedTime(errand.LostAt) > _memory);
            return _errands;
        }
    }

    public bool Holds(JsonNode entry) => Errands.Exists(errand => errand.Leaves([entry]).Count == 0);

    /// <summary>The earlier request that has asked for these entries or paid some of them; none when they are new.</summary>
    public Errand? Claim(IReadOnlyList<JsonNode> entries)
    {
        var open = Errands.FindAll(static errand => !errand.IsClaimed);
        var earlier = open.Find(errand => errand.IsFor(entries)) ?? open.Find(errand => errand.PaysPartOf(entries));
        earlier?.IsClaimed = true;
        return earlier;
    }

    public void Add(Errand errand)
    {
        errand.LostAt = Time.Clock.GetTimestamp();
        if (!Errands.Contains(errand))
            _errands.Add(errand);
        if (_errands.Count > MostKept)
            _errands.RemoveAt(0);
        SaveDebts();
    }

    /// <summary>The server has answered it. It overtakes earlier ones of its kind: what is set, changed and set again is set anew.</summary>
    public void Settle(Errand answered)
    {
        Errands.RemoveAll(errand => !errand.IsDebt && !errand.IsClaimed && errand.IsLike(answered));
        Forget(answered);
    }

    public void Forget(Errand errand)
    {
        if (Errands.Remove(errand))
            SaveDebts();
    }

    public void ForgetAll(EServerMethod[] apis) =>
        Errands.RemoveAll(errand => !errand.IsDebt && apis.Contains(errand.Api));

    void SaveDebts()
    {
        var debts = _errands
            .Where(static errand => errand.IsDebt)
            .Select(static debt => JsonNode.Array([Encoding.ASCII.GetString(debt.Form), debt.Entries[0]]));
        if (JsonNode.Array(debts) is { Count: > 0 } list)
            PlayerPrefsHelper.SetString(DebtsKey, list.ToString());
        else
            PlayerPrefsHelper.DeleteKey(DebtsKey);
    }

    static IEnumerable<Errand> LoadDebts() =>
        JsonNode.TryParse(PlayerPrefsHelper.GetString(DebtsKey), out var list)
            ? list.Items.Select(static debt => new Errand(
                EServerMethod.ITEM_USE,
                Encoding.ASCII.GetBytes(debt[0].Value),
                [debt[1]]
            ))
            : [];
}
