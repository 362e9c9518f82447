/*
 * Fills its icon and text from the parameter table while opening, and any button closes it.
 */
namespace Zemvora2;

/// <summary>Announces what a goal of the invitation campaign has just paid.</summary>
public sealed partial class PopupInviteReward : KzmPopup
{
    /// <summary>
    /// Keys of the parameter table. The item ids and the count are needed; the icon may be left
    /// out.
    /// </summary>
    public enum EParam
    {
        ITEM_ICON_SPRITE,
        ITEM_IDS,
        INVITATION_COUNT,
    }

    protected override void PrevOpen()
    {
        base.PrevOpen();
        // Only the first item is announced. The text must hold at least one, since an empty result
        // would throw here.
        var item = ItemIdsData.ParseItemIDs((string)_param[EParam.ITEM_IDS]!)[0];
        // A missing icon, or a value that is no sprite, becomes null and hides the image.
        IMG_ItemIcon.Sprite = _param[EParam.ITEM_ICON_SPRITE] as Sprite;
        IMG_ItemIcon.SetActive(IMG_ItemIcon.Sprite is not null);
        TXT_txtContent.Text = "POPUP_INVITE_REWARD_DESC".Locale(
            _param[EParam.INVITATION_COUNT]!,
            item.name,
            item.item_count,
            GoodsText.Phrase(item)
        );
    }

    public override void OnButtonEvent(Button button) => Exit();

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupInviteReward>(
            param: new Hashtable
            {
                [EParam.ITEM_ICON_SPRITE] = Assets.Sprite("item_1_0"),
                [EParam.ITEM_IDS] = "1:0:10",
                [EParam.INVITATION_COUNT] = 5,
            }
        );
}
