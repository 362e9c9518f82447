using Zemvora2.InGame.Object.Others;
using static Zemvora2.InGame.Object.Others.IceCreator;

namespace Zemvora2.InGame.Handlers.Others;

/// <summary>Machines that ice a column over again when no ice is left and the goal still wants some. Each time they go on by one cell of their way.</summary>
public sealed class IceCreatorHandler : OthersHandler
{
    const string Sounds = "ingame";

    readonly List<IceCreator> iceCreators = [];
    bool isDestroyed;
    bool isFirst = true;

    /// <summary>How many have shot in this run.</summary>
    int completeCount;

    /// <summary>New ice makes no match.</summary>
    public IceCreatorHandler() => NextFlow = EGameFlow.FLOW_OTHER_START;

    public void AddData(IceCreatorData record)
    {
        if (record.path.Count == 0)
            return;
        var creator = new SceneObject(nameof(IceCreator), Layer.Object).Add<IceCreator>();
        creator.Data = record.Clone<IceCreatorData>();
        creator.AnimationCompleteEvent = OnAnimationEvent;
        creator.AnimationTriggerEvent = OnAnimationTriggerEvent;
        creator.Owner = this;
        creator.DrawItem();
        iceCreators.Add(creator);
    }

    public override bool IsExist() => iceCreators.Count > 0;

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !isDestroyed && WantsIce;

    bool WantsIce => GameInfo.MAIN_MISSION_REMAIN_COUNT > 0 && LayerBoard!.GetUseAbleIceTile().Count == 0;

    protected override void RunFlow()
    {
        var state = isFirst ? State.Shoot : State.Disappear;
        isFirst = false;
        completeCount = 0;
        foreach (var creator in iceCreators)
        {
            creator.MyState = state;
            SoundManager.Instance.Play("iceCreator_disappear", Sounds);
        }
        StartCoroutineFlow();
    }

    protected override IEnumerator Co_Running(object[] args)
    {
        while (completeCount < iceCreators.Count)
            yield return null;
    }

    /// <summary>A creator has ended what it did, and goes on to the next thing.</summary>
    public void OnAnimationEvent(IceCreator creator)
    {
        switch (creator.MyState)
        {
            case State.Disappear:
                creator.MyState = State.MovePosition;
                break;
            case State.MovePosition:
                creator.MyState = State.Appear;
                SoundManager.Instance.Play("iceCreator_appear", Sounds);
                break;
            case State.Appear:
                creator.MyState = State.Shoot;
                SoundManager.Instance.Play("iceCreator_attack", Sounds);
                break;
            case State.Shoot:
                creator.MyState = State.Idle;
                completeCount++;
                break;
        }
    }

    /// <summary>The shot lands: ice on every plain cell from the creator's down to the first gap.</summary>
    public void OnAnimationTriggerEvent(IceCreator creator)
    {
        var stage = GameEngine.StageData;
        for (var cell = creator.Index; stage.IsStageExist(cell, false); cell += EConfig.Screen.HORIZONTAL)
        {
            if (stage.GetBoardDatas(cell) is not [{ Kind: EBoardType.EXIST }])
                continue;
            var ice = stage.CreateData<BoardData>(cell, EBoardType.ICE_TILE);
            ice.hp = 1;
            LayerBoard!.CreateBoard(ice);
        }
    }

    /// <summary>The stage is won.</summary>
    public void DestroyAll()
    {
        if (isDestroyed)
            return;
        isDestroyed = true;
        iceCreators.ForEach(static creator => creator.MyState = State.Destory);
        SoundManager.Instance.Play("iceCreator_destroy", Sounds);
    }

    public override void Dispose()
    {
        iceCreators.ForEach(static creator => creator.Object.Destroy());
        iceCreators.Clear();
    }
}
