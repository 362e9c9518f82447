namespace Zemvora2.Managers;

/// <summary>Keeps the mailbox up to date without asking all the time.</summary>
public sealed class MessageManager
{
    const int UsualInterval = 300;

    DateTime _lastUpdateDate = KZMCommon.Time1970;

    public static MessageManager Instance { get; } = new();

    public int TotalCount => ServerModel.Instance.message_stat.total_cnt.ToInt();
    public int UnreadCount => ServerModel.Instance.message_stat.unread_cnt.ToInt();

    /// <summary>For those who have asked for the messages themselves.</summary>
    public void SetLastUpdateDateAtNow() => _lastUpdateDate = TimeManager.localServerTime;

    public void TryUpdate(Action? done = null)
    {
        var (last, now) = (_lastUpdateDate, TimeManager.localServerTime);
        if ((now - last).TotalSeconds is >= 0 and var since && since < Statics.Instance.systems.Get("message_update_interval", UsualInterval))
        {
            done?.Invoke();
            return;
        }
        // An answer only adds; what the server has no longer must go.
        var messages = ServerModel.Instance.message_set.ToList();
        ServerModel.Instance.message_set.Clear();
        _lastUpdateDate = now;
        var wait = SimpleLoading.Wait();
        Server.Instance.message_list(isSuccess =>
        {
            if (!isSuccess)
            {
                _lastUpdateDate = last;
                foreach (var (id, message) in messages) ServerModel.Instance.message_set.TryAdd(id, message);
            }
            wait.Dispose();
            done?.Invoke();
        }, reset_stat: false, msg_tm: 0);
    }
}
