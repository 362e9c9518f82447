using KZMComponent;
using KzmGameService;
using ServerStatics;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>A part of an event's machine. The machine tells it its kind and its row.</summary>
public abstract class GameEventBaseComponent : Component
{
    /// <summary>The bound row in the table of events; 0 for none.</summary>
    public int Id { get; set; }
    public EGameEventId EventId { get; set; }

    public bool IsInited => EventId != EGameEventId.UNKNOWN;
    public bool IsLive => IsInited && Id != 0;
    public GameEvent? GameEvent => Id == 0 ? null : Statics.Instance.game_event.GetValueOrDefault(Id);

    /// <summary>How this run's keys in the <see cref="GameEventDataManager"/> begin.</summary>
    protected string _DataKey => $"{EventId}_{Id}";

    /// <summary>How the event stands in the server's sets.</summary>
    protected string ServerKey => EventId.ConvertToStrId();

    public void SetId(int rowId) => Id = rowId;

    public void SetEventId(EGameEventId kind) => EventId = kind;

    /// <summary>Shows the loading overlay, and gives the callback of a request that hides it again.</summary>
    internal static Callback BehindOverlay(Callback? done)
    {
        var overlay = SimpleLoading.Wait();
        return isSuccess =>
        {
            overlay.Dispose();
            done?.Invoke(isSuccess);
        };
    }

    /// <summary>Shows the loading overlay until the answer has come and, after a refusal, the event's state too.</summary>
    internal static Callback BehindOverlay(Callback? done, Action<Callback> refetch) =>
        RefetchingOnRefusal(BehindOverlay(done), refetch);

    /// <summary>A refusal may mean that an earlier answer was missed, so the event's state is fetched anew before it is passed on.</summary>
    internal static Callback RefetchingOnRefusal(Callback finish, Action<Callback> refetch)
    {
        return isSuccess =>
        {
            if (isSuccess || ServerModel.Instance.error?.code.ToInt() == (int)EServerErrors.NETWORK_ERROR)
                finish(isSuccess);
            else
                refetch(_ => finish(false));
        };
    }
}
