using Zemvora2.InGame.Layer;

namespace Zemvora2.InGame.Handlers.Others;

/// <summary>Machines that ice a column over again when no ice is left and the goal still wants some. Each time they go on by one cell of their way.</summary>
public sealed class IceCreatorHandler : OthersHandler
{
    const string Sounds = "ingame";

    sealed class Machine(EffectAnimation view, List<int> path)
    {
        int _at;

        public EffectAnimation View => view;
        public int Cell => path[_at];

        public void MoveOn() => _at = Math.Min(_at + 1, path.Count - 1);

        /// <summary>It stands above its cell.</summary>
        public void Place() =>
            view.Object.Position2 = Coordinate.ToPosition(Cell) + new Vector2(0, EConfig.TileObject.HEIGHT * 0.8f);
    }

    readonly List<Machine> _machines = [];
    bool _hasShot;

    public override void Create()
    {
        NextFlow = EGameFlow.FLOW_OTHER_START;
        foreach (var record in GameEngine.StageData.IceCreatorData)
        {
            if (record.path.Count == 0)
                continue;
            var machine = new Machine(
                GameEngine.gameEffector.GetBoneEffect("IceCreator", Vector2.Zero).Play("idle"),
                record.path
            );
            machine.Place();
            _machines.Add(machine);
        }
    }

    public override bool IsExist() => _machines.Count > 0;

    public override bool CheckFlowToStart() =>
        base.CheckFlowToStart()
        && GameInfo.MAIN_MISSION_REMAIN_COUNT > 0
        && GameEngine.boardLayer.GetUseAbleIceTile().Count == 0;

    protected override void RunFlow() => StartCoroutineFlow();

    protected override IEnumerator Co_Running(object[] args)
    {
        var all = _machines.ConvertAll(machine => Layer.Run(Co_Shoot(machine, movesOn: _hasShot)));
        _hasShot = true;
        foreach (var machine in all)
            yield return machine;
    }

    IEnumerator Co_Shoot(Machine machine, bool movesOn)
    {
        if (movesOn)
        {
            SoundManager.Instance.Play("iceCreator_disappear", Sounds);
            yield return machine.View.Play("disappear");
            machine.MoveOn();
            machine.Place();
            SoundManager.Instance.Play("iceCreator_appear", Sounds);
            yield return machine.View.Play("appear");
        }
        SoundManager.Instance.Play("iceCreator_attack", Sounds);
        yield return machine.View.Play("shoot");
        MakeIce(machine.Cell);
        machine.View.Play("idle");
    }

    /// <summary>On every plain cell from here down to the first gap.</summary>
    void MakeIce(int from)
    {
        var stage = GameEngine.StageData;
        for (var cell = from; cell >= 0 && stage.IsStageExist(cell, false); cell = IndexChecker.GetBottomIndex(cell))
        {
            if (stage.GetBoardDatas(cell) is not [{ Kind: EBoardType.EXIST }])
                continue;
            var ice = stage.CreateData<BoardData>(cell, EBoardType.ICE_TILE);
            ice.hp = 1;
            GameEngine.boardLayer.CreateBoard(ice);
        }
    }

    public override void DestroyAll()
    {
        if (_machines.Count > 0)
            SoundManager.Instance.Play("iceCreator_destroy", Sounds);
        foreach (var machine in _machines)
            machine.View.PlayAndHide("destory");
        _machines.Clear();
    }
}
