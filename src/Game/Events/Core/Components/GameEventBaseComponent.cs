using KZMComponent;
using ServerStatics;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>A part of an event's machine.</summary>
public abstract class GameEventBaseComponent : Component
{
    protected BaseGameEventMachine Machine => (BaseGameEventMachine)componentSystem!;

    public EGameEventId EventId => Machine.gameEventId;

    /// <summary>The event's run; none when there was none yet.</summary>
    public GameEvent? GameEvent => Machine.gameEvent;

    /// <summary>How the event stands in the server's sets.</summary>
    protected string ServerKey => EventId.ConvertToStrId();

    /// <summary>The player's entry in a contest; it may be of an earlier season.</summary>
    public ServerDatas.ContestInfo? ContestInfo => ServerModel.Instance.contest_info_set.GetValueOrDefault(ServerKey);
}
