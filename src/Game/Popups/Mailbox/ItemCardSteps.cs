using KZMGameEventMachine;
using Message = Zemvora2.ClientDatas.Message;

namespace Zemvora2;

/// <summary>How far an item card in the mailbox is: today's step, the last one taken, and its highest.</summary>
readonly record struct ItemCardSteps(int Today, int Last, int Max)
{
    public static GameEventMachine_SPECIAL_OFFER_ITEM_CARD? Machine =>
        GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_SPECIAL_OFFER_ITEM_CARD>();

    public bool IsOver => Max < Today;
    public bool IsTodayTaken => Last != 0 && Last == Today;

    /// <summary>None when the card has left the mailbox.</summary>
    public static ItemCardSteps? Of(Message card) =>
        Machine is { } machine && machine.GetStepData(card, out var today, out var last, out var max)
            ? new(today, last, max)
            : null;
}
