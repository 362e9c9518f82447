/*
 * Shows one row of the achievement table, either a stage or the button for the rewarded stages,
 * and claims a stage's reward from the server. SetView binds the row and keeps the table's
 * callbacks; OnButtonEvent leads to the stage popup, to TryGetReward or to the switch of the list.
 * Whatever the server answers, the list is built anew afterwards from the season's data, not
 * patched in the cell.
 */
using Zemvora2.Managers;
using Zemvora2.WorldMap;
using EStar3State = Zemvora2.ClientDatas.Stage.EStar3State;

namespace Zemvora2.Popup.Achievement;

/// <summary>A stage with its reward for three stars, or the button that shows and hides the rewarded stages.</summary>
public sealed partial class AchievementListItem : KZMVerticalTableViewCell
{
    const float ToastSeconds = 2;

    ClientDatas.Stage? _stage;
    Action<bool>? _onSetVisibleRewardedList;
    Action? _onRefresh;

    public void SetView(ClientDatas.Stage? stage, Action<bool> onSetVisibleRewardedList, Action onRefresh)
    {
        _stage = stage;
        _onSetVisibleRewardedList = onSetVisibleRewardedList;
        _onRefresh = onRefresh;
        // Both boxes are set on each call, so a cell that showed the button before can take a
        // stage, and the reverse.
        CLS_AchievementBox.OBJ_self.SetActive(stage is not null);
        CLS_ButtonBox.OBJ_self.SetActive(stage is null);
        if (stage is null)
            SetViewWithButtonBox();
        else
            SetViewWithAchievement(stage);
    }

    void SetViewWithButtonBox()
    {
        CLS_ButtonBox.BTN_ShowRewardedList.SetActive(!AchievementTableView.VisibleRewardedStage);
        CLS_ButtonBox.BTN_HideRewardedList.SetActive(AchievementTableView.VisibleRewardedStage);
    }

    void SetViewWithAchievement(ClientDatas.Stage stage)
    {
        var box = CLS_AchievementBox;
        var state = stage.Star3State;
        // With 40 as the current stage, 41 is locked and 40 is not. A locked stage offers neither
        // the challenge nor the reward.
        var isLocked = AchievementTableView.CurrentStageId < stage.StageId;
        box.ABC_Bg.GotoAndStop(state == EStar3State.Challenging ? 1 : 0);
        box.TXT_StageNumber.Text = "ACHIEVEMENT_STAGE".Locale(stage.StageId);
        // Two stars light the pictures 0 and 1.
        foreach (var (i, star) in box.IMG_Star_LIST.Index())
            star.SetActive(i < stage.StarCount);

        box.BTN_Challenge.SetActive(!isLocked && state == EStar3State.Challenging);
        box.BTN_GetReward.SetActive(!isLocked && state == EStar3State.Completed);
        box.IMG_Rewarded.SetActive(state == EStar3State.Rewarded);
        box.IMG_Locked.SetActive(isLocked);
        box.IMG_LockedMask.SetActive(isLocked);

        var reward = stage.Star3RewardItem;
        box.AIMG_RewardIcon.SetSprite($"item_{reward.item_type}_{reward.item_subId}", "item_3_99");
        box.TXT_RewardCount.Text = $"x{reward.item_count}";
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == CLS_AchievementBox.BTN_Challenge)
            WorldMapSceneMain.Instance?.ShowStageReadyPopup(_stage);
        else if (button == CLS_AchievementBox.BTN_GetReward)
            TryGetReward();
        else
        {
            // The choice must be stored before the refresh, because the table reads it when it
            // gathers its rows.
            _onSetVisibleRewardedList?.Invoke(button == CLS_ButtonBox.BTN_ShowRewardedList);
            _onRefresh?.Invoke();
        }
    }

    public void TryGetReward()
    {
        // A missing stage or episode fails the pattern as well. The ids are copied out here, so
        // the answer still speaks of the claimed stage if the cell has been bound to another one
        // meanwhile.
        if (_stage is not { Star3State: EStar3State.Completed, Episode.SeasonId: var seasonId, StageId: var stageId })
            return;
        var wait = SimpleLoading.Wait();
        Server.Instance.stageExt_star_mission(OnAnswer, seasonId, stageId);

        void OnAnswer(bool isSuccess)
        {
            // Released before the outcome is looked at, so a failure doesn't leave the loading
            // sign up.
            wait.Dispose();
            if (isSuccess)
                OnRewarded(seasonId, stageId);
            else
                OnRewardFailed(seasonId, stageId);
        }
    }

    void OnRewarded(int seasonId, int stageId)
    {
        // The reason names no world: left waiting, the reward would be told again for the other world's stage.
        var reason = $"mission/stage/rwd/{stageId}";
        if (RewardManager.Instance.GetRewards(reason, out var items))
        {
            // The toast names just the first of the items.
            var text = GoodsText.About("POPUP_REWARD_TOAST_DESC", items[0]);
            TopIndicatorManager.Instance.Show(text, ToastSeconds);
        }
        RewardManager.Instance.RemoveRewards(reason);
        KzmVYQAnalytics.SendUnlockAchievement($"{seasonId}_{stageId}");
        RefreshList();
    }

    /// <summary>The server may know better whether the reward was taken.</summary>
    void OnRewardFailed(int seasonId, int stageId)
    {
        var wait = SimpleLoading.Wait();
        Server.Instance.stageExt(OnAnswer, seasonId, stageId);

        void OnAnswer(bool isSuccess)
        {
            wait.Dispose();
            // The season is brought up to date whether or not this second request succeeds, and
            // the list is refreshed through its callback.
            StageManager.Instance.GetSeason(seasonId)?.UpdateFromServerDataWithStage(stageId, RefreshList);
        }
    }

    void RefreshList()
    {
        // An answer can arrive after the popup has gone.
        if (IsAlive)
            _onRefresh?.Invoke();
    }

    /// <summary>Whether stages cost no heart now; if so, the player is told.</summary>
    public static bool IsFreeHeart()
    {
        // When both apply, the hot time is the one named in the message.
        if (!FreeHearts.IsHotTime && !FreeHearts.HasInfiniteHeart)
            return false;
        var text = FreeHearts.IsHotTime ? "ALREADY_USED_HOTTIME_HEART_GET" : "ALREADY_USED_INFINITE_HEART_GET";
        SimplePopup.Alert<PopupManager>("TITLE_ALARM", text);
        return true;
    }
}
