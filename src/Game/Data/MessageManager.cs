/*
 * Refreshes the message set of the server model and wraps its entries in Message objects for
 * display. TryUpdate and Accept both go through Fetch, which empties the set, sends the request
 * and puts the old entries back if it fails. Only TryUpdate is held back by the time of the last
 * request.
 */
using Message = Zemvora2.ClientDatas.Message;

namespace Zemvora2.Managers;

/// <summary>Keeps the mailbox up to date without asking all the time.</summary>
public sealed class MessageManager
{
    const int UsualInterval = 300;

    DateTime _lastUpdateDate = KZMCommon.Time1970;

    public static MessageManager Instance => SingletonController.Get<MessageManager>();

    /// <summary>
    /// Taken from the server's statistics, so it can differ from the length of GetMessages, which
    /// leaves out messages that Create rejects.
    /// </summary>
    public int TotalCount => ServerModel.Instance.message_stat.total_cnt.ToInt();
    public int UnreadCount => ServerModel.Instance.message_stat.unread_cnt.ToInt();

    /// <summary>All messages of kinds that this program knows.</summary>
    public void GetMessages(out List<Message> messages)
    {
        messages = [];
        foreach (var id in ServerModel.Instance.message_set.Keys)
        {
            var message = new Message();
            if (message.Create(id))
                messages.Add(message);
        }
    }

    /// <summary>For those who have asked for the messages themselves.</summary>
    public void SetLastUpdateDateAtNow() => _lastUpdateDate = TimeManager.localServerTime;

    public void TryUpdate(Action? done = null)
    {
        var since = (TimeManager.localServerTime - _lastUpdateDate).TotalSeconds;
        // With an interval of 300, a call after 299 seconds only runs done, and one after 300 asks
        // the server. A negative difference, from a clock that went back, also asks.
        if (since >= 0 && since < Statics.Instance.systems.Get("message_update_interval", UsualInterval))
        {
            done?.Invoke();
            return;
        }
        var wait = SimpleLoading.Wait();
        Fetch(
            callback => Server.Instance.message_list(callback, reset_stat: false, msg_tm: 0),
            _ =>
            {
                wait.Dispose();
                done?.Invoke();
            }
        );
    }

    /// <summary>Takes what a message holds.</summary>
    public void Accept(string id, JsonNode data, Callback done) =>
        Fetch(
            callback =>
                Server.Instance.batch(
                    callback,
                    [
                        Server.Instance.message_accept(null, [id], data, isBatch: true),
                        Server.Instance.message_list(null, reset_stat: false, msg_tm: 0, isBatch: true),
                    ]
                ),
            done
        );

    /// <summary>An answer only adds messages; what the server has no longer must go. Without an answer all stay.</summary>
    void Fetch(Action<Callback> request, Callback done)
    {
        // ToList makes a copy, which the Clear below doesn't empty.
        var (messages, last) = (ServerModel.Instance.message_set.ToList(), _lastUpdateDate);
        ServerModel.Instance.message_set.Clear();
        // Stamped before the answer, so a TryUpdate during the request doesn't send a second one.
        SetLastUpdateDateAtNow();
        request(isSuccess =>
        {
            if (!isSuccess)
            {
                // The old time returns with the old messages, so a failed request doesn't use up
                // the interval. TryAdd leaves entries that came in meanwhile untouched.
                _lastUpdateDate = last;
                foreach (var (id, message) in messages)
                    ServerModel.Instance.message_set.TryAdd(id, message);
            }
            done(isSuccess);
        });
    }
}
