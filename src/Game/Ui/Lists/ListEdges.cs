namespace Zemvora2;

/// <summary>What lies over every list: its scroll bar, and a shade at each end behind which there is more.</summary>
public sealed partial class ListEdges : KzmUI
{
    public KZMScrollBarExtention Bar => _bar;

    public void ShowGradations(bool isHorizontal, float front, float back)
    {
        Shade(IMG_top, isHorizontal ? 0 : front);
        Shade(IMG_bottom, isHorizontal ? 0 : back);
        Shade(IMG_left, isHorizontal ? front : 0);
        Shade(IMG_right, isHorizontal ? back : 0);
    }

    static void Shade(Image shade, float alpha)
    {
        shade.Alpha = alpha;
        shade.SetActive(alpha > 0);
    }
}
