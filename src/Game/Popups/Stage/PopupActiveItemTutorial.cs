namespace Zemvora2;

/// <summary>Shows what an item does that is used on the board.</summary>
public sealed partial class PopupActiveItemTutorial : KzmPopup
{
    public void SetInfo(EItemSubType item)
    {
        TXT_txtTitle.Text = item.ToString().Locale();
        TXT_txtDesc.Text = $"{item}_DESC".Locale();
        IMG_item.Sprite = Assets.Sprite($"item_3_{(int)item}");
    }

    public override void OnButtonEvent(Button button) => Close();
}
