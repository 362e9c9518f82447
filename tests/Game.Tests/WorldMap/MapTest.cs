using System.Text.RegularExpressions;
using Zemvora2.WorldMap;

namespace Zemvora2.Tests;

/// <summary>A guest about to arrive on a map with two episodes of stages in each world.</summary>
public abstract class MapTest : GameTest
{
    protected MapTest()
    {
        FixPrices();
        WriteStageTables(40);
        var config = File.ReadAllText(BuiltContent.Folder + "/tables/episode_config.json");
        WriteTable("episode_config", Regex.Replace(config, @"(""max_episode"":\s*)\d+", "${1}2"));
        StartToWorlds();
        Autopilot.SkipGuide();
    }

    /// <summary>Comes to the map and stays until it is at rest, or asks something.</summary>
    protected static void Arrive(WorldMapSceneMain.OpenParam from)
    {
        WorldMapSceneMain.SetOpenParam(from);
        Load(ESceneType.WorldMapScene);
        Until(static () => IsAtRest || Popups.topPopup is { TakesInput: true });
    }

    protected static WorldMapSceneMain.OpenParam From(
        ESceneType scene,
        EWorldType world = EWorldType.ISLAND,
        int stage = 0,
        GameResult? result = null
    ) =>
        new()
        {
            PreSceneType = scene,
            WorldType = world,
            StageId = stage > 0 ? stage : StageManager.Instance.GetSeason(world).CurrentStageId,
            GameResult = result,
        };
}
