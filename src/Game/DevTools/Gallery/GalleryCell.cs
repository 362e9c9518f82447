namespace Zemvora2;

/// <summary>A name, and a picture if there is one.</summary>
public sealed partial class GalleryCell : KZMVerticalTableViewCell
{
    public void Show(string name, Sprite? picture)
    {
        TXT_name.Text = name;
        IMG_picture.Sprite = picture;
        IMG_picture.SetActive(picture is not null);
    }

    public override void OnButtonEvent(Button button) => DoClickEvent(new() { ["name"] = TXT_name.Text });
}
