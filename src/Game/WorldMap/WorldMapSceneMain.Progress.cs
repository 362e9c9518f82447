using Zemvora2.ClientDatas;

namespace Zemvora2.WorldMap;

// What the arrival asks about the player's progress.
public sealed partial class WorldMapSceneMain
{
    /// <summary>The player has just played.</summary>
    public static bool IsIngameSceneType(ESceneType scene) =>
        scene is ESceneType.InGameScene or ESceneType.FakeGameScene;

    /// <summary>Of the stage that the player arrives at.</summary>
    public bool IsLastStageInEpisode(Season season) =>
        s_openParam is { StageId: var stageId }
        && (stageId == season.MaxStageId || stageId % Stage.StageCountByEpisode == 0);

    /// <summary>The player had come as far as an episode that was not there yet.</summary>
    public bool IsOpenNewEpisodeOrHasEpisodeReward(Season season, Stage stage) =>
        s_openParam?.PreSceneType == ESceneType.TitleScene
        && stage.EpisodeId == season.CurrentEpisodeId + 1
        && season.CurrentEpisodeId < season.MaxEpisodeId;

    /// <summary>Whether the record's episode goes with its stage. If not, episode is the one that does; else it is 0.</summary>
    public static bool CheckValidEpisode(ServerDatas.StageInfo info, out int episode)
    {
        var own = Season.GetEpisodeId(info.current_stage);
        // At an episode's first stage the gate may still be closed.
        var isAtGate = info.current_stage % Stage.StageCountByEpisode == 1;
        var isValid = info.current_episode == own || (isAtGate && info.current_episode == own - 1);
        episode = 0;
        if (!isValid)
            episode = isAtGate && !IsComplete(info.season, own - 1) ? own - 1 : own;
        return isValid;
    }

    static bool IsComplete(string season, int episodeId) =>
        ServerModel.Instance.episode_set_set.TryGetValue(season, out var episodes)
        && episodes.TryGetValue($"{episodeId}", out var record)
        && record.complete.BoolValue();
}
