using Zemvora2.ClientDatas;

namespace Zemvora2.Managers;

/// <summary>Knows the player's worlds and all their stages.</summary>
public sealed class StageManager
{
    public const int StageCountByEpisode = Stage.StageCountByEpisode;

    readonly Dictionary<int, Season> _seasonSet = [];

    public static StageManager Instance => SingletonController.Get<StageManager>();

    /// <summary>The worlds follow every answer of the server by themselves. Off while somebody applies an answer at a moment of their own.</summary>
    public bool EnableAutoParse { get; set; } = true;

    /// <summary>Builds both worlds from the tables and from what this device remembers of the player.</summary>
    public void Init()
    {
        Release();
        EnableAutoParse = true; // whoever had it off is gone
        GetSeason(EWorldType.SPACE).Init();
        GetSeason(EWorldType.ISLAND).Init();
    }

    public void Release()
    {
        foreach (var season in _seasonSet.Values)
            season.Dispose();
        _seasonSet.Clear();
    }

    public Season GetSeason(EWorldType world) => GetSeason(Season.WorldTypeToSeason(world));

    public Season GetSeason(string seasonId) => GetSeason(seasonId.ToInt());

    /// <summary>A world that isn't built yet is empty.</summary>
    public Season GetSeason(int seasonId)
    {
        if (!_seasonSet.TryGetValue(seasonId, out var season))
            _seasonSet[seasonId] = season = new(seasonId);
        return season;
    }

    public Stage? GetStage(EWorldType world, int stageId) => GetSeason(world).GetStage(stageId);

    public Stage? GetStage(int seasonId, int stageId) => GetSeason(seasonId).GetStage(stageId);

    public Stage? GetStage(string seasonId, int stageId) => GetSeason(seasonId).GetStage(stageId);

    public int CollectStarCountOfAllWorlds => _seasonSet.Values.Sum(season => season.CollectStarCount);
    public int TotalStarCount => _seasonSet.Values.Sum(season => season.TotalStarCount);

    /// <summary>Whoever applies an answer themselves holds this meanwhile: <c>using var byHand = StageManager.Instance.PauseAutoParse();</c></summary>
    public IDisposable PauseAutoParse()
    {
        EnableAutoParse = false;
        return R3.Disposable.Create(this, static manager => manager.EnableAutoParse = true);
    }
}
