/*
 * Announces the stage number and goal, then closes after two seconds or at any button press.
 * PrevOpen plays the sound, fills the texts and starts the timer. Everything shown comes from
 * StageDataManager, so the stage has to be loaded beforehand, as ShowSample does.
 */
using KZMFramework;
using static Zemvora2.ESubGoalType;

namespace Zemvora2;

/// <summary>Tells the goal before play begins, and goes by itself.</summary>
public sealed partial class PopupMissionNotice : KzmPopup
{
    const double Seconds = 2;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        // A world that is neither of these two opens without a sound.
        if (GeneralDataManager.IsISLAND())
            SoundManager.Instance.Play("mission_notice", "ingame");
        else if (GeneralDataManager.IsSPACE())
            SoundManager.Instance.Play("mission_notice_space", "ingame");
        TXT_txtTitle.Text = "TITLE_STAGE".Locale(StageDataManager.it.GetStageIndex());
        SetDisplay();
        Run(Co_DelayClose());
    }

    void SetDisplay()
    {
        // Without a goal only the title is set, and the timer still closes the popup.
        if (StageDataManager.it.GetGoalInfo() is not { } goal)
            return;
        _goals.ShowTotal(goal);
        TXT_desc.Text = GetMissionDesc(goal);
    }

    static string GetMissionDesc(GoalPatternInfo goal)
    {
        var key = $"STAGE_MISSION_DESC_{goal.gMainType}";
        // Counts only together with GOAL_BLOCK below: main type 1 with sub mission 5 would read
        // STAGE_MISSION_DESC_1_5, other block goals just STAGE_MISSION_DESC_1.
        var hasOwnText = (ESubGoalType)goal.gSubMission1 is SUB_GOAL_SPACESHIP or SUB_GOAL_GEMSTONE;
        return goal.MainGoal switch
        {
            EMainGoalType.GOAL_BLOCK when hasOwnText => $"{key}_{goal.gSubMission1}".Locale(),
            EMainGoalType.GOAL_WOOD => $"{key}_{GeneralDataManager.it.currentWorldMapType}".Locale(),
            EMainGoalType.GOAL_SCORE => key.Locale(goal.gScore_Star1.ToCommaString()),
            _ => key.Locale(),
        };
    }

    IEnumerator Co_DelayClose()
    {
        yield return Wait.Seconds(Seconds);
        Close();
    }

    public override void OnButtonEvent(Button button) => Close();

    [GallerySample]
    internal static void ShowSample()
    {
        GallerySamples.LoadStage();
        PopupManager.Instance.Show<PopupMissionNotice>();
    }
}
