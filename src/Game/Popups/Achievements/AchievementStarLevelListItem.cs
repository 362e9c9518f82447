namespace Zemvora2.Popup.Achievement;

/// <summary>A star level in the strip, or a blank at its ends.</summary>
public sealed partial class AchievementStarLevelListItem : KZMHorizontalTableViewCell
{
    public const int NoLevel = -1;

    public void SetView(int level, bool isCurrentLevel)
    {
        AIMG_Icon.SetActive(level != NoLevel);
        IMG_CurLevel.SetActive(level != NoLevel && isCurrentLevel);
        if (level != NoLevel)
            AIMG_Icon.ShowStarLevel(level);
    }
}
