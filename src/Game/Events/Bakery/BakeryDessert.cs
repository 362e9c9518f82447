namespace Zemvora2;

/// <summary>How a recipe is shown in every popup of the bakery.</summary>
static class BakeryDessert
{
    public static void ShowIcon(AtlasImage image, int cookId, bool isGrey = false)
    {
        image.SetSprite($"bakery_cook_small_{cookId}", "bakery_cook_small_1");
        image.Image.IsGrey = isGrey;
    }
}
