using KzmPopupManager;
using R3;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>A popup of an event. It may name the one that is to follow it, and hear when its event changes.</summary>
public abstract class PopupGameEvent_Base : KzmPopup
{
    IDisposable? _listener;

    /// <summary>Asked when it has closed.</summary>
    public virtual Type? GetNextPopupType() => null;

    protected void SubscribeOnChangeEventState(EGameEventId kind, Action<GameEventScheduler.EState> onChange)
    {
        _listener?.Dispose();
        _listener = Broker
            .Receive<GameEventScheduler.Message>()
            .Where(message => Statics.Instance.game_event.GetValueOrDefault(message.id)?.event_id == (int)kind)
            .Subscribe(message => onChange(message.state));
    }

    protected override void OnDestroy() => _listener?.Dispose();
}
