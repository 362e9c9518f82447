using System.Collections.Concurrent;

namespace Zemvora2.StandIns;

/// <summary>Reminders that wait for their time. One that falls due is logged, and shown where the desktop has notices.</summary>
public sealed class DesktopNotifications
{
    public sealed record Reminder(int Id, int Seconds, string Title, string Message);

    readonly ConcurrentDictionary<int, (Reminder Reminder, ITimer Timer)> _waiting = [];

    public IEnumerable<Reminder> Waiting =>
        _waiting.Values.Select(static entry => entry.Reminder).OrderBy(static one => one.Id);

    /// <summary>A minimised game runs no frames, so its own clock would never ring.</summary>
    static TimeProvider Clock => App.IsHeadless ? Time.Clock : TimeProvider.System;

    /// <summary>It takes the place of an earlier one with its id.</summary>
    public void Add(Reminder reminder)
    {
        Cancel(reminder.Id);
        var timer = Clock.CreateTimer(_ => Ring(reminder), null, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
        _waiting[reminder.Id] = (reminder, timer);
        timer.Change(TimeSpan.FromSeconds(Math.Max(0, reminder.Seconds)), Timeout.InfiniteTimeSpan);
    }

    public void Cancel(int id)
    {
        if (_waiting.TryRemove(id, out var entry))
            entry.Timer.Dispose();
    }

    public void CancelAll()
    {
        foreach (var id in _waiting.Keys)
            Cancel(id);
    }

    void Ring(Reminder reminder)
    {
        Cancel(reminder.Id);
        Log.Info($"[Notification] {reminder.Title}: {reminder.Message}");
        if (App.IsHeadless || !OperatingSystem.IsLinux())
            return;
        if (!Device.ShowNotice("Zemvora 2", reminder.Title, reminder.Message))
            Log.Info("[Notification] This desktop shows no notices.");
    }
}
