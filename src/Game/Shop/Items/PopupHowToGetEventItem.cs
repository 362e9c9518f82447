namespace Zemvora2;

/// <summary>Tells where a booster that is never sold can be won; parameter "p1" is its sub id.</summary>
public sealed partial class PopupHowToGetEventItem : KzmPopup
{
    public const string PARAM_KEY_ITEM_ID = ItemPopups.ItemIdKey;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        if (ItemPopups.ItemIdOrClose(this, _param) is not { } item)
            return;
        IMG_item.Sprite = ItemPopups.PictureOf(item);
        TXT_message.Text = "ITEM_HOW_TO_GET_DESC".Locale(ItemPopups.NameOf(item));
    }

    public override void OnButtonEvent(Button button) => Exit();

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupHowToGetEventItem>(
            param: KZMCommon.Hash(PARAM_KEY_ITEM_ID, EInGameItemType.SUPPORTGROUP)
        );
}
