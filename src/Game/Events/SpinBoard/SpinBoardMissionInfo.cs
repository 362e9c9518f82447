/*
 * Fills a mission panel from the server's mission row and the machine's progress for that mission
 * type; nothing is kept between calls, so each change needs a new Show.
 */
using ServerStatics;

namespace Zemvora2;

/// <summary>One mission of the day: its step, how far that has come, and what it pays.</summary>
public sealed partial class SpinBoardMissionInfo : KzmUI
{
    public void Show(GameEventMachine_SPIN machine, SpinboardEvent mission)
    {
        var type = (GameEventMachine_SPIN.EMissionType)mission.type;
        // Types count from 1, frames from 0.
        ABC_missionIcon.GotoAndStop(mission.type - 1);
        TXT_missionName.Text = $"SPIN_EVENT_MISSION_NAME_{mission.type}".Locale();
        TXT_MissionInfo.Text = $"SPIN_EVENT_MISSION_INFO_{mission.type}".Locale();

        // A required count of 0 for the current step means the mission is cleared.
        var isOpen = machine.GetCountForComplete(type, machine.GetMyMissionStep(type)) != 0;
        ABC_prograss_back.GotoAndStop(isOpen ? 1 : 0);
        TXT_complete.SetActive(!isOpen);
        OBJ_open.SetActive(isOpen);

        var steps = machine.GetLastMissionStep(type);
        var count = machine.CountSoFar(type);
        // Names the step in progress, not those done: 2 done of 5 reads "3/5".
        TXT_prograss.Text = isOpen ? $"{Math.Min(machine.StepsDone(type) + 1, steps)}/{steps}" : "CLEAR";
        TXT_mission_count.Text = $"{count}/{mission.goal_count}";
        TXT_reward_coin.Text = $"x{mission.reward}";
        // Without the cast, 1 of 4 would divide to 0 instead of 0.25.
        GAU_count.Value = (float)count / mission.goal_count;
    }
}
