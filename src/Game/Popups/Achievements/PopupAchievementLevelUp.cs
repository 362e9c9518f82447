/*
 * Shows the step from the previous star level to the one the player has now. SetInfo reads the
 * level from the player's data, so that must be up to date before the call.
 */
using ServerStatics;
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>The player's stars have made a new level.</summary>
public sealed partial class PopupAchievementLevelUp : KzmPopup
{
    public void SetInfo()
    {
        var level = Me.Instance.StarLevel;
        var fullLevel = Statics.Instance.star_level.Count;
        TXT_level.Text = $"{level}";
        // A step needs a level before it, so 1 is refused, as is a level beyond the table. Then
        // only the number is set and an error logged.
        if (level < 2)
            Log.Error("[PopupAchievementLevelUp] current level is under than 2");
        else if (level > fullLevel)
            Log.Error("[PopupAchievementLevelUp] current level is over than full level");
        else
        {
            IMG_allDone.SetActive(level == fullLevel);
            AIMG_fromLevelIcon.ShowStarLevel(level - 1, maintainSize: true);
            AIMG_destLevelIcon.ShowStarLevel(level, maintainSize: true);
            TXT_name.Text = StarLevelLooks.NameOf(level);
        }
    }

    public override void OnButtonEvent(Button button) => Close();
}
