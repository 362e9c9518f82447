using KzmPopupManager;
using R3;
using ServerStatics;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>
/// Decides which popups of the events the player sees: one after the other when they come to the map, and one that may save a lost
/// stage. The title makes a new controller at each start.
/// </summary>
public sealed partial class GameEventPopupController : BaseController
{
    /// <summary>The parameter in which a continue popup gets the stage's result.</summary>
    public const string PARAM_GAME_RESULT = "ge_result";

    /// <summary>The parameter in which a continue popup leaves the player's answer.</summary>
    public const string PARAM_CONTINUE_RESULT = "ge_ctn_result";

    public delegate void ShowContinueDoneDelegate(bool showedPopup, bool useContinue);

    public enum EPopupStyle
    {
        None = -1,
        Start = 0,
        Reward = 1,
        Continue = 2,
        Attandance = 3,
        Main = 4,
        End = 3,
    }

    /// <summary>The popups of an event, as its machine declares them.</summary>
    public sealed class PopupData(GameEventKindAttribute declared)
    {
        public Type? Start => declared.Start;
        public Type? Reward => declared.Reward;
        public Type? Continue => declared.Continue;
        public Type? Attendance => declared.Attendance;
        public Type? Main => declared.Main;

        public bool CheckValidContinue(BaseGameEventMachine machine, GameResult result) =>
            Continue is not null && machine is IContinueOffer offer && offer.CheckValidContinue(result);
    }

    readonly Dictionary<EGameEventId, PopupData> _popupDatas = GameEventKinds.All.ToDictionary(
        entry => entry.Kind,
        entry => new PopupData(entry.Declared)
    );

    /// <summary>The rows that are on, at most one of each kind.</summary>
    readonly List<GameEvent> _liveGameEventStatics = [];
    IDisposable? _subscription;

    static GameEventPopupController() => App.Resetting += static () => Instance = null;

    /// <summary>None until the title has registered one.</summary>
    public static GameEventPopupController? Instance { get; private set; }

    public override void InitializeController()
    {
        Instance = this;
        _subscription?.Dispose();
        _subscription = Broker.Receive<GameEventScheduler.Message>().Subscribe(OnChangeEventState);
    }

    public override void FinalizeController()
    {
        _subscription?.Dispose();
        Instance = null;
    }

    // --- the rows that are on ------------------------------------------------

    void OnChangeEventState(GameEventScheduler.Message message)
    {
        if (message.state == GameEventScheduler.EState.AT_END)
            RemoveRunningEventId(message.id);
        else if (message.state != GameEventScheduler.EState.NONE)
            AddRunningEventId(message.id);
    }

    public void AddRunningEventId(int rowId)
    {
        if (!Statics.Instance.game_event.TryGetValue(rowId, out var row) || row.event_id == 0)
            return;
        if (!_liveGameEventStatics.Exists(live => live.event_id == row.event_id))
            _liveGameEventStatics.Add(row);
    }

    /// <summary>Takes that row's kind off the list, whichever row stands for it.</summary>
    public void RemoveRunningEventId(int rowId)
    {
        if (Statics.Instance.game_event.TryGetValue(rowId, out var row))
            _liveGameEventStatics.RemoveAll(live => live.event_id == row.event_id);
    }

    /// <summary>The events that are on, by their rows' ids. The list may change while a popup is open, and the walk follows it.</summary>
    IEnumerable<(BaseGameEventMachine Machine, PopupData Popups)> LiveEvents()
    {
        _liveGameEventStatics.Sort((a, b) => a.id.CompareTo(b.id));
        for (var place = 0; Instance is not null && place < _liveGameEventStatics.Count; place++)
        {
            var kind = BaseGameEventMachine.ConvertTo(_liveGameEventStatics[place].event_id);
            var machine = GameEventScheduler.Instance.GetEventMachine(kind);
            if (machine is not null && _popupDatas.TryGetValue(kind, out var popups))
                yield return (machine, popups);
        }
    }

    /// <summary>The event is on and, if it is a contest, the player has joined it.</summary>
    static bool TakesPart(BaseGameEventMachine machine) =>
        machine.IsUsable && machine is not ContestGameEventMachineBase { JoinComponent.IsJoined: false };

    // --- showing -------------------------------------------------------------

    /// <summary>Shows a popup and those that follow it, each until it has closed.</summary>
    public IEnumerator ShowPopup(Type? popupType)
    {
        while (popupType is not null)
        {
            var closed = new Reply();
            KzmPopup? shown = null;
            PopupManager.Instance.Show(popupType, popup => shown = popup, _ => closed.Take());
            yield return closed;
            popupType = (shown as PopupGameEvent_Base)?.GetNextPopupType();
        }
    }

    /// <summary>Lets the first event that wants to offer to go on with a lost stage. The callback is called once in any case.</summary>
    public void ShowContinuePopup(GameResult gameResult, ShowContinueDoneDelegate doneCallback)
    {
        foreach (var (machine, popups) in LiveEvents())
        {
            if (!TakesPart(machine) || !machine.IsInPlay || !popups.CheckValidContinue(machine, gameResult))
                continue;
            PopupManager.Instance.Show(
                popups.Continue!,
                closedCallback: param => doneCallback(true, param.CheckAsBoolean(PARAM_CONTINUE_RESULT)),
                param: KZMCommon.Hash(PARAM_GAME_RESULT, gameResult)
            );
            return;
        }
        doneCallback(false, false);
    }
}
