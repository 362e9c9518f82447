/*
 * Handles the clicks on a row, from the button to the rebuilt list. OnButtonEvent sends the advert
 * button to the rewarded video and the other to Apply, which picks a popup or a direct take by
 * message type. Paths that wait for an answer set _lockedButton, and each of their endings must
 * release it, mostly through Finish, which also rebuilds the list. The message is passed along as
 * an argument, because the row may show a different one by the time the answer comes.
 */
using KZMAds;
using ServerStatics;
using Zemvora2.ClientDatas;
using Message = Zemvora2.ClientDatas.Message;

namespace Zemvora2;

// What the row's buttons do.
public sealed partial class PopupMessageBoxScrollItemView
{
    const string AnalyticsPath = "/popup/message_box";

    public override void OnButtonEvent(Button button)
    {
        // A row without a message, or one still waiting for an answer, ignores clicks, so the same
        // message is not taken twice.
        if (_message is not { } message || _lockedButton)
            return;
        if (button == BTN_ShowAds)
            ShowRewardVideo(message);
        else if (button == BTN_Apply)
            Apply(message);
    }

    void Apply(Message message)
    {
        // Cases are tried from the top. The item card guard covers several message types at once,
        // and whatever has no case of its own is taken directly.
        switch (message.MessageType)
        {
            case EMessageType.DISCOUNT_COUPON:
                OnClickApply_DiscountCoupon(message);
                break;
            case EMessageType.SPECIAL_OFFER_DISCOUNT_COUPON:
                PopupManager.Instance.Show<PopupFDCCouponPurchase>(popup => popup.SetInfo(message.Id));
                break;
            case var _ when message.IsItemCard:
                OnClickApply_ItemCard(message);
                break;
            case EMessageType.REAL_GIFT_TYPE:
                OnClickApply_RealGiftType(message);
                break;
            case EMessageType.GIFT_RECEIVE:
                if (message.SubInfo.Length > 0)
                    ShowLocked<PopupGiftReceived>(message, popup => popup.SetInfo(message));
                break;
            case EMessageType.NOTICE:
                ShowNotice(message);
                break;
            case EMessageType.PRIVACY_INFO_EXPIRATION:
                ShowLocked<PopupPrivacyInfo>(message, popup => popup.SetInfo(message));
                break;
            case EMessageType.PRIVACY_INFO_USAGE:
                ShowLocked<PopupPrivacyInfoUsage>(message, popup => popup.SetInfo(message));
                break;
            default:
                Take(message);
                break;
        }
    }

    void ShowLocked<T>(Message message, Action<T> fill)
        where T : KzmPopup
    {
        // The lock holds while the popup is open; its closing callback runs Finish, which unlocks
        // the row and rebuilds the list.
        _lockedButton = true;
        PopupManager.Instance.Show(fill, _ => Finish(message));
    }

    void Finish(Message message)
    {
        // Unlocks before the rebuild, as the callback may put another message into this row.
        _lockedButton = false;
        ResetList(message);
    }

    static void OnClickApply_RealGiftType(Message message)
    {
        if (message.ServerData is not { } record)
            return;
        // Saved details open the delivery form, otherwise the agreement comes first.
        // SetView_RealGiftType uses the same test for the button's caption.
        if (HasDeliveryDetails(message))
            PopupManager.Instance.Show<PopupInputDelivery>(popup => popup.SetInfo(record.id));
        else
            PopupManager.Instance.Show<PopupEventDollsWinAgreement>(popup => popup.SetInfo(record.id));
    }

    static void ShowNotice(Message message)
    {
        if (Statics.Instance.GetMsgNotice(message.ServerData!) is not { } notice)
        {
            Log.Error("[ PopupMessageBoxScrollItemView ] can not find msg_notice static data.");
            return;
        }
        // The days come from the message, while the text comes from the static notice row; the
        // placeholder in the translated text is replaced by the number.
        var days = Message.MessageStringParse.ParseFunc_Notice_Remain_Day(message);
        var text = notice.content.Locale().Replace(Message.MessageStringParse.NoticeRemainDay, days);
        SimplePopup.Alert<PopupManager>("TITLE_ALARM", text);
    }

    // --- taking what a message holds ---------------------------------------------

    void Take(Message message)
    {
        // Runs before the lock is set, because this path sets and releases the lock itself.
        if (TryUseUnlimitedItem(message))
            return;
        _lockedButton = true;
        // Nothing is accepted when hearts are full: the message stays, and closing the popup only
        // unlocks the row.
        if (IsHeartTooMany(message))
            PopupManager.Instance.Show<PopupHeartFull>(null, _ => _lockedButton = false);
        else
            Accept(message);
    }

    /// <summary>
    /// Only hearts on the Message tab are held back. Without a HeartSimulator the count is null,
    /// the comparison is false, and the heart is accepted.
    /// </summary>
    static bool IsHeartTooMany(Message message) =>
        message is { TabType: Message.ETabType.Message, Item.item_type: (int)EItemType.HEART }
        && ServerModel.Instance.HeartSimulator?.HeartCount >= IslandStageAllClearAssistant.GetHeartMaxCount();

    /// <summary>The time of such an item begins to run at once, so the player is asked first. False for other items.</summary>
    bool TryUseUnlimitedItem(Message message)
    {
        var item = message.Item;
        if (!item.IsUnlimited)
            return false;
        // While hearts cost nothing anyway, an infinite heart would run out unused, so the player
        // is told why and keeps the message. True is still answered, since the click has been
        // dealt with and Take must not go on.
        if (IsInfiniteHeart(Statics.Instance.item[item.item_subId]) && WhyHeartsAreFree() is { } reason)
        {
            SimplePopup.Alert<PopupManager>("TITLE_ALARM", reason);
            return true;
        }
        _lockedButton = true;
        PopupManager.Instance.Show<PopupInfiniteRewardConfirm>(popup => popup.SetInfo([item]), OnAnswer);
        return true;

        void OnAnswer(Hashtable answer)
        {
            // A yes keeps the lock until Accept ends in Finish; a no releases it here and leaves
            // the list as it is.
            if (answer.CheckAsBoolean(PopupInfiniteRewardConfirm.EParam.B_IS_OK))
                Accept(message);
            else
                _lockedButton = false;
        }
    }

    /// <summary>
    /// Matches the infinite heart itself and items that name it as their target.
    /// </summary>
    static bool IsInfiniteHeart(Item row) =>
        row.id == (int)EItemSubType.INFINITE_HEART || row.infinite_target_id == (int)EItemSubType.INFINITE_HEART;

    /// <summary>
    /// Hot time is checked first, so its text wins when both apply; null means that nothing stands
    /// in the way.
    /// </summary>
    static string? WhyHeartsAreFree() =>
        FreeHearts.IsHotTime ? "ALREADY_USED_HOTTIME_HEART"
        : FreeHearts.HasInfiniteHeart ? "ALREADY_USED_INFINITE_HEART"
        : null;

    void Accept(Message message)
    {
        var isHeart = message.MessageType == EMessageType.HEART_SEND;
        message.TryAccept(isAccepted =>
        {
            if (isAccepted && isHeart)
                Zemvora2Analytics
                    .CreateSocialLog(KzmVYQAnalytics.EventName.SCMSGTHT)
                    .SetFrom(Zemvora2Analytics.WorldName + AnalyticsPath)
                    .SendLog();
            // Runs after a refusal too, so the row is unlocked and the list rebuilt either way.
            // Only the log entry above depends on success.
            Finish(message);
        });
    }

    // --- the rewarded video ------------------------------------------------------

    void ShowRewardVideo(Message message)
    {
        // Blocks a second start while the video runs; OnEnd enables the button again if the row
        // still exists.
        BTN_ShowAds.IsEnabled = false;
        AdsManager.Instance.ShowRewardVideo(OnEnd, PopupMessageBox.AdPlacement);

        void OnEnd(bool isSuccess)
        {
            if (IsAlive)
                BTN_ShowAds.IsEnabled = true;
            else
                Log.Error("[ PopupMessageBoxScrollItemView ] error detected after ShowRewardVideo");
            // Called even when the row is gone, so that the reward of a watched video is still
            // collected.
            OnRewardVideoShown(message, isSuccess);
        }
    }

    void OnRewardVideoShown(Message message, bool isSuccess)
    {
        if (!isSuccess)
            ResetList(message);
        else if (RewardVideo.TakeRewards(PopupMessageBox.AdPlacement, out var items))
            PopupManager.Instance.Show<PopupAdsReward>(popup => popup.SetInfo(items), _ => OfferNextVideo(message));
    }

    void OfferNextVideo(Message message)
    {
        var hasMore = AdsManager.Instance.GetCountRewardVideoCanSee(PopupMessageBox.AdPlacement) > 0;
        // The row is drawn again in place only if videos remain and it still shows the advert;
        // SetView then reads the new cooldown. Otherwise the whole list is rebuilt, which drops
        // the advert row once it is no longer usable.
        if (hasMore && IsAlive && _message is Message_Ads)
            SetView(_message, _resetCallback);
        else
            ResetList(message);
    }
}
