/*
 * Shows for each mission group the next mission to claim, or the last one when the group is
 * complete, and lets the player claim a gift that is earned. SetMission rebuilds the view from the
 * record, on opening and after each claim, and notes per group which id to send and whether it may
 * be claimed. _IS_REQUESTING blocks the buttons while a claim is under way.
 */
using ServerStatics;

namespace Zemvora2;

/// <summary>The present mission of each group, finished boards and contest points, with its progress and its gift.</summary>
public sealed partial class PopupWonderlandGift : KzmPopup
{
    static readonly string[] _missionLocales = ["MISSION_WONDERLAND_COMPLETE", "MISSION_WONDERLAND_POINT"];

    readonly int[] _currMissionId = new int[GameEventMachine_WONDER.MAX_MISSION_COUNT];
    readonly bool[] _possibleToReward = new bool[GameEventMachine_WONDER.MAX_MISSION_COUNT];
    float _full_width;
    bool _IS_REQUESTING;

    public override void OnButtonEvent(Button button)
    {
        if (_IS_REQUESTING)
            return;
        if (button == BTN_btnClose)
            Close();
        else if (button == BTN_btnList)
            PopupManager.Instance.Show<PopupWonderlandMissionList>();
        else if (BTN_btnReward.IndexOf(button) is >= 0 and var group && _possibleToReward[group])
            GetReward(group);
    }

    protected override void PrevOpen()
    {
        // Must be read before SetMission, which overwrites the width of the gauges. The first
        // gauge gives the measure for all groups.
        _full_width = IMG_nsGauge[0].Object.Rect!.Width;
        SetMission();
    }

    void SetMission()
    {
        foreach (var (group, lastClaimed) in GameEventMachine_WONDER.ClaimedMissions.Index())
        {
            if (GameEventMachine_WONDER.NextMission(group, lastClaimed) is { } next)
            {
                var progress = GameEventMachine_WONDER.Current?.ProgressOf(group, next) ?? 0;
                _currMissionId[group] = next.id;
                ShowMission(group, next, progress, isComplete: false);
            }
            else if (Statics.Instance.wonderland_mission.GetValueOrDefault(lastClaimed) is { } last)
                ShowMission(group, last, last.condition, isComplete: true);
        }
    }

    void ShowMission(int group, WonderlandMission mission, int progress, bool isComplete)
    {
        // Three states: not met shows the disabled picture, met shows the button, and complete
        // shows its own mark without a button.
        var isMet = progress >= mission.condition;
        _possibleToReward[group] = isMet && !isComplete;
        BTN_btnReward[group].SetActive(_possibleToReward[group]);
        IMG_abRewardDisabled[group].SetActive(!isMet);
        IMG_abMissionComplete[group].SetActive(isComplete);

        // The number within the group: id 13 becomes 3, and id 20 becomes 10.
        var number = (mission.id - 1) % GameEventMachine_WONDER.MissionsInAGroup + 1;
        TXT_txtMissionTitle[group].Text = _missionLocales[group].Locale().Replace("[value]", $"{number}");
        TXT_txtMissionCount[group].Text = $"{progress}/{mission.condition}";
        // The cast keeps 3 of 5 from becoming 0 by integer division, and the clamp holds the bar
        // within its frame when progress exceeds the condition.
        IMG_nsGauge[group].Object.Rect!.Width = _full_width * Math.Clamp((float)progress / mission.condition, 0, 1);
        if (ItemIdsData.ParseItemIDs(mission.reward) is not [var gift, ..])
            return;
        WonderlandPrompts.ShowIcon(AIMG_icon[group], gift);
        TXT_txtRewardCount[group].Text = $"x{gift.item_count}";
    }

    void GetReward(int group)
    {
        if (GameEventMachine_WONDER.Current is not { IsUsable: true } machine)
        {
            WonderlandPrompts.Alert("E_EVENT_CLOSED");
            return;
        }
        // Set before the call, because RequestMissionCall may answer at once; set afterwards, it
        // would undo EndClaim and lock the buttons.
        _IS_REQUESTING = true;
        machine.RequestMissionCall(OnClaimAnswered, _currMissionId[group]);
    }

    void OnClaimAnswered(bool isSuccess)
    {
        // A refusal just redraws from the record. When there is no reward to show, Co_GiveUp
        // closes the popup with the buttons still blocked. The popup may be gone when the answer
        // comes, hence the checks of IsAlive.
        if (!isSuccess)
            EndClaim();
        else if (!WonderlandPrompts.ShowReward(RewardReason.GAMEEVENT_WONDER_MISSION, EndClaim) && IsAlive)
            Run(Co_GiveUp());
    }

    void EndClaim()
    {
        _IS_REQUESTING = false;
        if (IsAlive)
            SetMission();
    }

    IEnumerator Co_GiveUp()
    {
        yield return WonderlandPrompts.SystemAlert("WONDERLAND_INVALID_MISSION_INFO");
        Close();
    }
}
