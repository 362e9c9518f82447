namespace Zemvora2;

/// <summary>A prize is common (1) or, with any higher value, rare.</summary>
static class GachaRareness
{
    const int Common = 1,
        Rare = 2;

    public static void Show(int rareness, params ReadOnlySpan<AbcSprites> pictures)
    {
        foreach (var picture in pictures)
            picture.GotoAndStop(Math.Clamp(rareness, Common, Rare) - 1);
    }
}
