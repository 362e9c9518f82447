namespace Zemvora2;

/// <summary>The picture and the name of a star level.</summary>
public static class StarLevelLooks
{
    public static string IconOf(int level) => $"1025_starLevelIcon_{level:D4}";

    public static string NameOf(int level) => $"STAR_LEVEL_NAME_{level}".Locale();

    /// <summary>A level without a picture shows that of the first.</summary>
    public static void ShowStarLevel(this AtlasImage image, int level, bool maintainSize = false) =>
        image.SetSprite(IconOf(level), IconOf(1), maintainSize);
}
