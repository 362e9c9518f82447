using Zemvora2.InGame.Data.Board;

namespace Zemvora2.InGame.Object.Boards;

/// <summary>A hatch in the floor, with its place in its rhythm and in its list.</summary>
public sealed class BoardObjectCreator : Board
{
    const string ANIM_ON = "on",
        ANIM_OFF = "off",
        ANIM_MAKE = "make",
        ANIM_CLOSE = "close";

    DragonBonesAnimation DB_objectCreator = null!;

    ObjectCreatorBoardData? Record => Data as ObjectCreatorBoardData;
    List<ObjectCreationData> Things => Record?.create_data_list ?? [];

    /// <summary>The turns since it last made something; at 0 it is due.</summary>
    public int ActivityTurn
    {
        get;
        set => field = Record is { activity_turn: > 0 and var period } ? value % period : value;
    }

    public int CreateIndex
    {
        get;
        set => field = value % Math.Max(1, Things.Count);
    }

    /// <summary>The next thing of its list; each reading goes on by one. None without a list.</summary>
    public ObjectCreationData? ObjectCreationData => Things.ElementAtOrDefault(CreateIndex++);

    protected override void OnCreate() => DB_objectCreator = AddFigure("BoardObjectCreator");

    public override void DrawItem() => DB_objectCreator.GotoAndPlay(ANIM_OFF);

    /// <summary>The callback comes when it is open; it closes by itself.</summary>
    public void PlayObjectCreationAnimation(Action callback)
    {
        SoundManager.Instance.Play("block_creator_open", "ingame");
        StopSteps();
        Run(Co_Open(callback));
    }

    IEnumerator Co_Open(Action opened)
    {
        yield return Play(ANIM_ON);
        var making = Play(ANIM_MAKE);
        opened();
        yield return making;
        yield return Play(ANIM_CLOSE);
        DrawItem();
    }

    IWait Play(string label)
    {
        DB_objectCreator.GotoAndStop(label);
        return Wait.For(() => !DB_objectCreator.IsPlaying());
    }
}
