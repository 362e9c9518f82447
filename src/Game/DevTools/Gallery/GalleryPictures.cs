/*
 * Lists the pictures by name and shows the chosen one with its size.
 */
namespace Zemvora2;

/// <summary>Every picture of the opened archives.</summary>
public sealed partial class GalleryPictures : KzmUI
{
    protected override void OnCreate()
    {
        // Set before the list is shown, because the cells ask for their pictures while being
        // filled.
        _pictures.PictureOf = Assets.Sprite;
        _pictures.Chosen += Show;
        var names = Assets.PictureNames.Order().ToArray();
        _pictures.Show(names);
        if (names.Length > 0)
            Show(names[0]);
    }

    void Show(string name)
    {
        var sprite = Assets.Sprite(name);
        IMG_picture.Sprite = sprite;
        TXT_size.Text = $"{name}  {sprite.Size.X:0} × {sprite.Size.Y:0}";
    }
}
