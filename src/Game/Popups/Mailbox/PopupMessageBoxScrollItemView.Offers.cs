/*
 * Draws coupon and item card rows and handles their clicks. Each view method looks up its static
 * or event data first and leaves the row in its cleared state when that is missing; otherwise it
 * goes through ShowOffer, which sets background, picture and button. Item cards depend on
 * ItemCardSteps, which tells today's step, the last one taken and whether the card is over. That
 * state decides the reward shown, whether the button can be pressed and what its caption counts
 * down to.
 */
using KZMGameEventMachine;
using ServerStatics;
using Zemvora2.ClientDatas;
using Message = Zemvora2.ClientDatas.Message;

namespace Zemvora2;

// The rows of what the shop's offers send: coupons and item cards.
public sealed partial class PopupMessageBoxScrollItemView
{
    /// <summary>
    /// Keys the reward steps and the event info on the server model, and names the event when the
    /// steps are requested.
    /// </summary>
    const string ItemCardKey = "1011";

    /// <summary>Leaves room for the layout's own title.</summary>
    static readonly string CouponTitle = new(' ', 25);

    void ShowOffer(string picture, string buttonCaption, Look buttonColor)
    {
        ABC_Bg.GotoAndStop((int)Look.Other);
        AIMG_offer.SetActive(true);
        AIMG_offer.SetSprite(picture, "item_default", maintainSize: true);
        // The colour also decides whether the button reacts: ShowApplyButton disables it for
        // Look.Other.
        ShowApplyButton(buttonCaption, buttonColor);
    }

    // --- coupons -----------------------------------------------------------------

    void SetView_DiscountCoupon(Message message)
    {
        ShowOffer("icon_coupon", message.ButtonCaption, Look.Service);
        OBJ_couponTitle.SetActive(true);
        TXT_MessageTitle.Text = CouponTitle;
        TXT_Message.Text = message.Desc;
    }

    void SetView_PackageCoupon(Message message)
    {
        if (PackageCoupon.Of(message.Id) is not { } coupon)
            return;
        ShowOffer(PictureOf(coupon.Item), message.ButtonCaption, Look.Service);
        TXT_MessageTitle.Text = StringHelper.Format(message.Title, coupon.Item.name);
        TXT_Message.Text = message.Desc.Locale(coupon.Item.name, coupon.Count);
    }

    static void OnClickApply_DiscountCoupon(Message message)
    {
        Zemvora2Analytics.UpdateFrom(AnalyticsPath);
        GameEventScheduler
            .Instance.GetGameEventMachine<GameEventMachine_DISCOUNT_COUPON>()
            ?.ShowPopupDiscountCouponPurchase(message.ServerData);
    }

    // --- item cards --------------------------------------------------------------

    void SetView_Item_Card(Message message)
    {
        // A card that was bought late outlives the event that sold it.
        var cardId = ItemCardSteps.Machine?.gameEvent?.GetConnDataId() ?? message.OfferId;
        // An unknown id gives null here, ShowItemCard then answers null, and the title stays empty
        // as ClearView left it.
        if (ShowItemCard(message, Statics.Instance.item_card.GetValueOrDefault(cardId)) is { } item)
            TXT_MessageTitle.Text = StringHelper.Format(message.Title, item.name);
    }

    /// <summary>Such a card names its own row; the steps taken may have to be asked for first.</summary>
    void SetView_Item_Card_V2(Message message)
    {
        // The card row must exist and be of the message's own type, or nothing is drawn.
        if (
            !Statics.Instance.item_card.TryGetValue(message.OfferId, out var card)
            || card.m_type != (int)message.MessageType
        )
            return;
        // Known steps are drawn at once. Otherwise the server is asked, and the row keeps its
        // cleared look until the answer arrives.
        if (HasSteps())
            Show();
        else
            Server.Instance.zvevent_offer(_ => Show(), [ItemCardKey]);

        static bool HasSteps() => ServerModel.Instance.event_reward_step_set_set.ContainsKey(ItemCardKey);

        void Show()
        {
            // The list may have scrolled while the request ran, so the answer is drawn only if
            // this row still holds the same message.
            var isStillShown = IsAlive && _message == message;
            if (isStillShown && HasSteps() && ShowItemCard(message, card) is not null)
                TXT_MessageTitle.Text = message.Title;
        }
    }

    /// <summary>Answers today's item; none when the card has none, and then shows nothing.</summary>
    ItemIdsData? ShowItemCard(Message message, ItemCard? card)
    {
        if (card is null || ItemCardSteps.Of(message) is not { IsOver: false } steps)
            return null;
        // The reward is the row of the card's group whose grade equals today's step: on step 3,
        // the one with grade 3.
        var reward = Statics.Instance.event_reward.Values.FirstOrDefault(row =>
            row.group_id == card.group_id && row.grade == steps.Today
        );
        if (reward is null)
            return null;
        var item = ItemIdsData.ParseItemIDs(reward.item_ids)[0];
        var text = steps.IsTodayTaken ? "ITEM_CARD_GOT_ITEM" : "ITEM_CARD_GET_ITEM";
        TXT_Message.Text = GoodsText.About(text, item);
        // A taken item turns the button to Look.Other, which disables it; UpdateButtonRemainTime
        // then replaces its caption.
        ShowOffer(PictureOf(item), message.ButtonCaption, steps.IsTodayTaken ? Look.Other : Look.Gift);
        return item;
    }

    /// <summary>Once today's item is taken, the button counts down to the next.</summary>
    void UpdateButtonRemainTime(Message message)
    {
        // With Last 2 and Today 3 the item is still to be had, so the normal caption stays. Only
        // when Last has reached Today does the countdown start.
        if (ItemCardSteps.Of(message) is not { } steps || steps.Last < steps.Today || IsCardOfAnotherSeason())
            return;
        var now = TimeManager.localServerTime;
        // On the final step there is no next item to wait for. Before that the time runs to local
        // server midnight: at 21:30 two and a half hours are left.
        TXT_ApplyBtnCaption.Text =
            steps.Today == steps.Max
                ? "BTN_EVENT_QUIT".Locale()
                : "ITEM_CARD_NEXT_DAY_REWARD_LEFT_TIME".Locale(TimeManager.GetHHMMSS(now.Date.AddDays(1) - now));
    }

    /// <summary>
    /// Without event info this is false. With info but no running machine the season compares with
    /// null, which counts as another season.
    /// </summary>
    static bool IsCardOfAnotherSeason() =>
        ServerModel.Instance.event_info_set.TryGetValue(ItemCardKey, out var info)
        && info.season.ToInt() != ItemCardSteps.Machine?.gameEvent?.season;

    void OnClickApply_ItemCard(Message message)
    {
        // A step already taken is not requested again; once the reward call answers, the list is
        // rebuilt.
        if (ItemCardSteps.Of(message) is { IsOver: false } steps && steps.Today != steps.Last)
            ItemCardSteps.Machine!.GetRewardFromServer(_ => ResetList(message), steps.Today);
    }
}
