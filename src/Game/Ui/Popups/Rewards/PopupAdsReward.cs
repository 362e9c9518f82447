namespace Zemvora2;

/// <summary>Shows what an advert has brought.</summary>
public sealed partial class PopupAdsReward : KzmPopup
{
    /// <summary>Materials of the bakery that share the picture of the first.</summary>
    const int FirstMaterial = 103,
        LastMaterial = 105;

    static readonly Dictionary<string, string> _texts = new()
    {
        [RewardReason.CANDY_FACTORY_REMAKE_CANDY] = "POPUP_AD_REWARD_GET_CANDY_REMAKE",
        [RewardReason.CANDY_FACTORY_REPACK_BOX] = "POPUP_AD_REWARD_GET_BOX_REPACK",
        [RewardReason.CANDY_FACTORY_MAKE_CANDY] = "POPUP_AD_REWARD_GET_CANDY_MAKE",
    };

    public void SetInfo(ItemIdsData[] inItemIdsData)
    {
        TXT_txtInfo.Text = "POPUP_AD_REWARD_GET_ITEMS".Locale(GoodsText.Sentence(inItemIdsData));
        SDB_StageClear.PlayAnimation("play", forced: true);
        if (inItemIdsData is not [var first, ..])
            return;
        var isMaterial =
            first is { item_type: (int)EItemType.EVENT_GOOD, item_subId: >= FirstMaterial and <= LastMaterial };
        ShowPicture($"item_{first.item_type}_{(isMaterial ? FirstMaterial : first.item_subId)}");
        if (first is { item_type: (int)EItemType.ITEM, item_subId: (int)EItemSubType.ROULETTE_TICKET })
            TXT_txtInfo.Text = "POPUP_AD_REWARD_GET_ROULETTE_TICKET".Locale();
    }

    /// <summary>A label that the set lacks leaves the place empty.</summary>
    void ShowPicture(string label)
    {
        var image = ABC_abcItem.CurrentImage;
        ABC_abcItem.SetActive(true);
        image.Sprite = null;
        ABC_abcItem.GotoAndStop(label);
        image.IsEnabled = image.Sprite is not null;
    }

    /// <summary>For what is no item but a favour of the candy factory: its emblem stands in the item's place.</summary>
    public void SetInfo(string inReason)
    {
        ABC_abcItem.SetActive(false);
        IMG_reason.SetActive(true);
        SDB_StageClear.PlayAnimation("play", forced: true);
        if (_texts.TryGetValue(inReason, out var key))
            TXT_txtInfo.Text = key.Locale();
    }

    public override void OnButtonEvent(Button button) => Exit();

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupAdsReward>(static popup => popup.SetInfo(GallerySamples.Goods));
}
