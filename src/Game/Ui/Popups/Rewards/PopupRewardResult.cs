namespace Zemvora2;

/// <summary>Shows a reward by a picture from the web.</summary>
public sealed partial class PopupRewardResult : KzmPopup
{
    public void SetInfo(string inImgUrl) => UMG_Reward.SetImage(inImgUrl);

    /// <summary>Also names the goods, since a picture has no words.</summary>
    public void SetInfo(string inImgUrl, ItemIdsData[] goods, string note = "")
    {
        SetInfo(inImgUrl);
        TXT_goods.Text = $"{"POPUP_REWARD_GET_ITEMS".Locale(GoodsText.Sentence(goods))}\n{note}".TrimEnd();
        TXT_goods.SetActive(true);
    }

    public override void OnButtonEvent(Button button) => Exit();

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupRewardResult>(static popup => popup.SetInfo("festival_box_gold"));
}
