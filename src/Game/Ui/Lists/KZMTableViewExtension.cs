using System.Runtime.CompilerServices;

namespace Zemvora2;

/// <summary>Keeps a line of a list in its place while the view around the list finds its size.</summary>
public static class KZMTableViewExtension
{
    const double SettleSeconds = 0.1;

    sealed record Lock(Movement MovementBefore, Step Relocation);

    static readonly ConditionalWeakTable<ScrollView, Lock> _locks = [];

    public static void LockLocate<T>(this KZMBaseTableView<T> view, int lineIndex, ERangeAnchor anchor)
        where T : KZMBaseTableViewCell
    {
        if (TryLock(view, lineIndex, anchor))
            view.LocateCell(lineIndex, anchor, 0);
    }

    /// <summary>Locks at the first line, to which the list goes once it has settled.</summary>
    public static void LockLocate<T>(this KZMBaseTableView<T> view)
        where T : KZMBaseTableViewCell => TryLock(view, 0, ERangeAnchor.FRONT);

    public static void UnlockLocate<T>(this KZMBaseTableView<T> view)
        where T : KZMBaseTableViewCell
    {
        if (view.Scroll is not { } scroll || !_locks.Remove(scroll, out var held))
            return;
        held.Relocation.Stop();
        scroll.Movement = held.MovementBefore;
    }

    /// <summary>Unlocks after the list has had time to find its place.</summary>
    public static IEnumerator Co_UnlockSettled<T>(this KZMBaseTableView<T> view)
        where T : KZMBaseTableViewCell
    {
        yield return Wait.Seconds(SettleSeconds);
        view.UnlockLocate();
    }

    static bool TryLock<T>(KZMBaseTableView<T> view, int line, ERangeAnchor anchor)
        where T : KZMBaseTableViewCell
    {
        if (view.Scroll is not { } scroll)
            return false;
        if (_locks.TryGetValue(scroll, out var earlier))
            earlier.Relocation.Stop();
        _locks.AddOrUpdate(scroll, new(scroll.Movement, scroll.Run(Co_LocateList(view, line, anchor))));
        scroll.Movement = Movement.Clamped;
        return true;
    }

    static IEnumerator Co_LocateList<T>(KZMBaseTableView<T> view, int line, ERangeAnchor anchor)
        where T : KZMBaseTableViewCell
    {
        yield return Wait.Seconds(SettleSeconds);
        view.LocateCell(line, anchor, 0);
    }
}
