/*
 * Shows and sells the random box inside the popup. ShowRandomBox starts with a closed box or with
 * a booster already held, and _randomBoxItemType keeps which it is; that decides the price,
 * whether the player is asked first and what the batch contains. A purchase goes from
 * AskForRandomBox through BuyRandomBox and OnBoxDrawn to Co_BuyRandomBoxItem. This ends in
 * ShowResult and the refresh callback, so the next purchase is a redraw.
 */
using KZMFramework;

namespace Zemvora2;

// The random box.
public partial class PopupItemBuyBase
{
    public const string RANDOMBOX_NAME = "RANDOMBOX_NAME",
        RANDOMBOX_DESC = "RANDOMBOX_DESC",
        RANDOMBOX_COST_KEY = "randombox_buy_cost";
    public const int RANDOMBOX_DEFAULT_COST = 1500,
        RANDOMBOX_EVENT_ID = (int)ERouletteEventId.RandomBox;
    /// <summary>
    /// A factor, not a percentage: 0.5 halves the price. For 1500, SecondBoxPrice gets 750 * 0.01 =
    /// 7.5, rounds it to 8 and returns 800. Ties go to the even number, so 1300 gives 6.5, then 6,
    /// and 600.
    /// </summary>
    public const float RANDOMBOX_SALE_PERCENT = 0.5f;

    const double OpeningSeconds = 1.2;

    /// <summary>
    /// UNKNOWN while nothing is held. Only ShowResult sets it.
    /// </summary>
    ERandomBoxItemType _randomBoxItemType;

    public static int BoxPrice => Statics.Instance.systems.Get(RANDOMBOX_COST_KEY, RANDOMBOX_DEFAULT_COST);

    /// <summary>Half the price, in whole hundreds.</summary>
    public static int SecondBoxPrice => (int)MathF.Round(BoxPrice * RANDOMBOX_SALE_PERCENT * 0.01f) * 100;

    bool HoldsResult => _randomBoxItemType != ERandomBoxItemType.UNKNOWN;

    void ShowRandomBox(ERandomBoxItemType held)
    {
        OBJ_randomInfo.SetActive(true);
        OBJ_randomButtons.SetActive(true);
        ABC_background.GotoAndStop((int)Plate.RandomBox);
        TXT_title.Text = RANDOMBOX_NAME.Locale();
        _balance.Show(EItemType.COIN);
        // A held booster goes straight to the result view, without the texts of the closed box.
        if (held != ERandomBoxItemType.UNKNOWN)
        {
            ShowResult(held);
            return;
        }
        TXT_boxPrice.Text = "x" + BoxPrice;
        TXT_boxDesc.Text = RANDOMBOX_DESC.Locale();
        BTN_btnUse.IsInteractable = false;
        SDB_item50percentDown.SetActive(false);
    }

    void ShowResult(ERandomBoxItemType result)
    {
        _randomBoxItemType = result;
        IMG_thumbnail.Sprite = ItemPopups.PictureOf((int)result);
        IMG_thumbnail.SetActive(true);
        // If the item table lacks the id, the name and description keep their old text.
        if (Statics.Instance.item.TryGetValue((int)result, out var item))
            (TXT_resultName.Text, TXT_resultDesc.Text) = (item.name, item.desc);
        OBJ_randomInfo.SetActive(false);
        OBJ_randomTooltip.SetActive(true);
        BTN_btnUse.IsInteractable = true;
        SDB_item50percentDown.SetActive(true);
        SDB_item50percentDown.PlayAnimation("play", forced: true);
    }

    void UseRandomBox()
    {
        if (HoldsResult)
            Close();
    }

    void AskForRandomBox()
    {
        if (!HoldsResult)
        {
            BuyRandomBox();
            return;
        }
        // A redraw gives up the held booster, so it is confirmed first; a first box is bought at
        // once.
        SimplePopup.Confirm<PopupManager>(
            "TITLE_RANDOMBOX_BUY_AGAIN",
            "POPUP_RANDOMBOX_BUY_AGAIN".Locale(SecondBoxPrice.ToCommaString()),
            SimplePopup.Spends,
            inYesCallback: BuyRandomBox
        );
    }

    /// <summary>The coins are counted first: the batch gives up the held booster before it draws.</summary>
    void BuyRandomBox()
    {
        if (!PackageBuying.HasMoney(EItemType.COIN, HoldsResult ? SecondBoxPrice : BoxPrice, from: null))
            return;

        var batch = JsonNode.Object();
        if (HoldsResult)
        {
            var none = JsonNode.Object();
            // A count of 0 for the held booster's sub id is what gives it up.
            none["count"] = 0;
            var held = ((int)_randomBoxItemType).ToString();
            batch.Add(Server.Instance.item_attr(null, held, none, isBatch: true));
        }
        var condition = JsonNode.Object();
        // Here "last_item" is only a flag, 1 for a redraw and 0 for a first box, while
        // PopupBuyRandomBox sends an item id under the same key.
        condition["last_item"] = HoldsResult ? 1 : 0;
        batch.Add(Server.Instance.zvroulette_pick(null, RANDOMBOX_EVENT_ID, condition, isBatch: true));

        var overlay = SimpleLoading.Wait();
        Server.Instance.batch(
            isSuccess =>
            {
                // Disposed before the result is handled, so the overlay goes away on failure too.
                overlay.Dispose();
                OnBoxDrawn(isSuccess);
            },
            batch,
            isBatch: false
        );
    }

    void OnBoxDrawn(bool isSuccess)
    {
        if (!isSuccess)
        {
            KzmDebug.LogError("랜덤박스 구매 실패!");
            return;
        }
        // Only the first reward counts, and it must name an item, because the first parsed entry
        // is read below.
        if (ServerModel.Instance.reward_list.FirstOrDefault() is not { item_ids.Length: > 0 } reward)
        {
            KzmDebug.LogError("보상아이탬 정보 없음!");
            return;
        }
        RewardManager.Instance.RemoveRewards(reward.reason); // it shows here
        // The sub id is cast straight to the enum: 24 becomes LINEBLIV.
        Run(Co_BuyRandomBoxItem((ERandomBoxItemType)ItemIdsData.ParseItemIDs(reward.item_ids)[0].item_subId));
    }

    IEnumerator Co_BuyRandomBoxItem(ERandomBoxItemType result)
    {
        SDB_boxEffect.SetActive(true);
        SDB_boxEffect.PlayAnimation("randombox_effect", forced: true);
        IMG_thumbnail.SetActive(false);
        // Closing and buying are off during the effect, so no second box is paid before this
        // result is stored.
        BTN_btnClose.IsInteractable = BTN_btnBuyBox.IsInteractable = false;
        yield return Wait.Seconds(OpeningSeconds);

        // Stores the result before the buttons come back, so the next press already sees a held
        // booster and takes the lower price.
        ShowResult(result);
        BTN_btnClose.IsInteractable = BTN_btnBuyBox.IsInteractable = true;
        _refreshCallback?.Invoke();
    }
}
