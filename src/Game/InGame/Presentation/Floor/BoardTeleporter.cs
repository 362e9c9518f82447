/*
 * Runs the two figures of a gate from one state. Setting State stores the value and starts the
 * matching animations through SetState and Play; DrawItem sets it to Idle. Listen hears when they
 * complete and calls AnimationCompleteEvent, from which the handler can read the state.
 */
using Zemvora2.InGame.Data.Board;

namespace Zemvora2.InGame.Object.Boards;

/// <summary>A gate of two by two cells. It shows its state and tells its handler whenever one of its two figures has played.</summary>
public sealed class BoardTeleporter : Board
{
    public enum StateType
    {
        Idle = 0,
        GateOpen = 1,
        EnterHole = 2,
        GateClose = 3,
    }

    DragonBonesAnimation dragonBone = null!;

    /// <summary>The glow in its depth.</summary>
    DragonBonesAnimation dragonBoneBack = null!;

    public new TeleporterBoardData? Data => base.Data as TeleporterBoardData;

    public Action<BoardTeleporter>? AnimationCompleteEvent { get; set; }

    bool isBlue => Type == EBoardType.TELEPORTER_BLUE;

    public StateType State
    {
        get;
        set
        {
            // Stored before the figures start, so that a listener reads the new state. Setting the
            // same value again plays it again.
            field = value;
            SetState(value);
        }
    }

    protected override void OnCreate()
    {
        dragonBone = AddFigure("BoardTeleporter");
        dragonBoneBack = AddFigure("BoardTeleporterBack");
        dragonBone.Object.Position = new(Coordinate.ToMiddleOfSquare, -0.2f);
        dragonBoneBack.Object.Position = new(Coordinate.ToMiddleOfSquare, -0.4f);
        // Subscribed once at creation, so redrawing adds no second listener.
        dragonBone.Figure.Event += Listen;
    }

    public override void DrawItem() => State = StateType.Idle;

    void SetState(StateType state)
    {
        // A blue gate that opens plays "gate_open", "on_B" and "gate_open_B"; idle, its back
        // figure plays "gate_close_P", the other colour's.
        var (own, other) = isBlue ? ("B", "P") : ("P", "B");
        // EnterHole has no case: only the stored state changes, and the figures go on as they
        // were.
        switch (state)
        {
            case StateType.Idle:
                Play("normal", $"off_{own}", "light_off", $"gate_close_{other}");
                break;
            case StateType.GateOpen:
                Play("gate_open", $"on_{own}", "light_on", $"gate_open_{own}");
                // The back figure reports only for an opening, so the listener is added anew each
                // time. It goes through Listen to pass the same checks as the front one.
                dragonBoneBack.AddEventListenerOnce(
                    DBEvent.COMPLETE,
                    () => Listen(dragonBoneBack.Figure, DBEvent.COMPLETE)
                );
                break;
            case StateType.GateClose:
                Play("gate_close", $"off_{own}", "light_off", $"gate_close_{own}");
                break;
        }
    }

    void Play(string label, string light, string lightSlot, string back)
    {
        dragonBone.GotoAndPlay(label);
        // Only the light is left out without a window; both figures still play.
        if (!App.IsHeadless)
            dragonBone.GotoAndPlayAtBone(light, lightSlot);
        dragonBoneBack.GotoAndPlay(back);
    }

    void Listen(Figure figure, string type)
    {
        if (type == DBEvent.TRIGGER)
            KzmDebug.Log($"OnDragonBoneTriggerEvent - {type} - {State}");
        if (type != DBEvent.COMPLETE)
            return;
        KzmDebug.Log($"OnDragonBoneEvent - {type} - {State}");
        // A completion that arrives while its figure is still playing is not passed on.
        if (!figure.IsPlaying)
            AnimationCompleteEvent?.Invoke(this);
    }
}
