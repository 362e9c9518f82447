using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>A component that reads the player's entry in its contest.</summary>
public abstract class GameEventContestBaseComponent : GameEventBaseComponent
{
    /// <summary>The entry may be of an earlier season.</summary>
    public ServerDatas.ContestInfo? ContestInfo =>
        IsInited ? ServerModel.Instance.contest_info_set.GetValueOrDefault(ServerKey) : null;

    /// <summary>The season that the player joined last; none for never.</summary>
    public int? ContestSeason => ContestInfo?.season.ToInt();
}
