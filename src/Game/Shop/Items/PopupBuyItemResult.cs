/*
 * Fills the title, message and picture from the sub id and then plays the effect; without a sub id
 * the popup is closed before anything is filled. Any button leaves it.
 */
namespace Zemvora2;

/// <summary>Shows the item that was bought; parameter "p1" is its sub id.</summary>
public sealed partial class PopupBuyItemResult : KzmPopup
{
    public const string PARAM_KEY_ITEM_ID = ItemPopups.ItemIdKey;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        if (ItemPopups.ItemIdOrClose(this, _param) is not { } item)
            return;
        var name = ItemPopups.NameOf(item);
        TXT_title.Text = "TITLE_ITEM_ADD_BUY".Locale(name);
        TXT_message.Text = "ITEM_BUY_COMPLETE".Locale(name);
        // An item without a picture of its own gets that of sub id 99.
        IMG_item.Sprite = ItemPopups.PictureOf(item);
        DB_effect.GotoAndPlay("play");
    }

    public override void OnButtonEvent(Button button) => Exit();

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupBuyItemResult>(
            param: KZMCommon.Hash(PARAM_KEY_ITEM_ID, EInGameItemType.ADDMOVE3)
        );
}
