namespace Zemvora2;

/// <summary>What a player gains who has cleared the whole island.</summary>
public static class IslandStageAllClearAssistant
{
    public static bool IsAllClear() =>
        ServerModel.Instance.stage_info_set.TryGetValue("1", out var island)
        && Statics.Instance.stage_s1.Count > 0
        && island.current_stage - 1 == Statics.Instance.stage_s1.Values.Max(stage => stage.stage_id);

    /// <summary>Up to so many hearts come back by themselves.</summary>
    public static int GetHeartMaxCount() =>
        Statics.Instance.systems.Get("heart_max", 5)
        + (IsAllClear() ? Statics.Instance.systems.Get("s1_stage_all_clear_heart_max_plus", 1) : 0);

    /// <summary>Percent of the score that the end bonus adds.</summary>
    public static float GetBonusScorePercent() =>
        IsAllClear() ? Statics.Instance.systems.Get("s1_stage_all_clear_bonus_score_percent", 0) : 0;

    /// <summary>Lets the greater number of hearts count at once, and shows what the server has given for the island.</summary>
    public static void ProcessToShowPopupStageAllClearReward(Action? done = null)
    {
        if (IsAllClear())
            ServerModel.Instance.ResetHeartSimulator();
        if (!IsAllClear() || !RewardManager.Instance.GetRewards(RewardReason.ISLAND_STAGE_ALL_CLEAR, out var items))
        {
            done?.Invoke();
            return;
        }
        RewardManager.Instance.RemoveRewards(RewardReason.ISLAND_STAGE_ALL_CLEAR);
        PopupManager.Instance.Show<PopupReward>(popup => popup.SetInfo(items), _ => done?.Invoke());
    }
}
