using ServerStatics;
using Zemvora2;
using Message = Zemvora2.ClientDatas.Message;

namespace KZMGameEventMachine;

/// <summary>A card in the mailbox that gives an item on each of its days. A day that is missed is lost.</summary>
[GameEventKind(EGameEventId.SPECIAL_OFFER_ITEM_CARD, Banner = typeof(WorldMapBanner_SPECIAL_OFFER_ITEM_CARD))]
public sealed class GameEventMachine_SPECIAL_OFFER_ITEM_CARD : SeasonOfferMachine
{
    public ItemCard? Card => Statics.Instance.item_card.GetValueOrDefault(OfferId);

    OfferRecords Records => new(gameEventId);

    /// <summary>
    /// The card works while todayStep is at most maxStep, and has something to give while it differs from lastStep.
    /// False when the message has left the mailbox.
    /// </summary>
    public bool GetStepData(Message message, out int todayStep, out int lastStep, out int maxStep)
    {
        (todayStep, lastStep, maxStep) = (0, 0, 0);
        if (!ServerModel.Instance.message_set.TryGetValue(message.Id, out var letter))
            return false;
        lastStep = Records.LastStep;
        todayStep =
            lastStep == 0
                ? (TimeManager.localServerTime.Date - letter.ReceivedDate.Date).Days + 1
                : lastStep + (Records.DaysSinceLastStep ?? 0);
        maxStep = Statics.Instance.item_card.GetValueOrDefault(letter.offer_id)?.max_step ?? 0;
        return true;
    }

    public void GetRewardFromServer(Callback? done, int todayStep)
    {
        var overlay = SimpleLoading.Wait();
        Records.RequestStep(OnAnswer, todayStep);

        void OnAnswer(bool isSuccess)
        {
            overlay.Dispose();
            if (Records.TakeReward(todayStep) is [_, ..] items)
                PopupManager.Instance.Show<PopupReward>(popup => popup.SetInfo(items));
            done?.Invoke(isSuccess);
        }
    }
}
