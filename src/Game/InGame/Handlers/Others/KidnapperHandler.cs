using ServerStatics;
using Zemvora2.InGame.Layer;

namespace Zemvora2.InGame.Handlers.Others;

/// <summary>The ship to which kidnapped blocks belong. It takes moves for each of them, and leaves some blocks that give moves.</summary>
public sealed class KidnapperHandler : OthersHandler
{
    const int MovesTaken = 10,
        TurnBlocksLeft = 3,
        TurnsOfBlock = 3;
    const string Sounds = "ingame";

    EffectAnimation? _ship;
    int _needTurnBlockCount;

    static Vector2 Home =>
        Coordinate.ToPosition(EConfig.Screen.HORIZONTAL / 2)
        + new Vector2(-EConfig.TileObject.HALF_WIDTH, EConfig.TileObject.HEIGHT + EConfig.TileObject.HALF_HEIGHT);

    /// <summary>Capsules may come into play later, and the ship with them.</summary>
    EffectAnimation Ship => _ship ??= GameEngine.gameEffector.GetBoneEffect("Kidnapper", Home).Play("idle");

    public override void Create()
    {
        if (GameEngine.obstacleLayer.GetHandler(EObstacleType.KIDNAP_CAPSULE) is not null)
            _ = Ship;
    }

    /// <summary>It acts when capsules call it, not in a step of its own.</summary>
    public override bool IsExist() => false;

    /// <summary>Flies to the moves, takes some for each kidnapped block, and comes back.</summary>
    public IEnumerator Co_Attack(int kidnapped)
    {
        var seconds = 0.5 / Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.kidnapper_kidnap);
        var target =
            GameEngine.gameEffector.PlaceOfMoves
            + new Vector2(EConfig.TileObject.WIDTH, -EConfig.TileObject.HALF_HEIGHT);
        SoundManager.Instance.Play("alien_space_ship_move", Sounds);
        yield return Ship.Object.MoveTo(target, seconds);
        yield return Ship.Play("attack");
        SoundManager.Instance.Play("turn_attacked_by_spase_ship", Sounds);
        GameInfo.DecreaseRemainTurn(MovesTaken * kidnapped);
        SoundManager.Instance.Play("alien_space_ship_move", Sounds);
        yield return Ship.Object.MoveTo(Home, seconds);
        Ship.Play("idle");
        _needTurnBlockCount = TurnBlocksLeft * kidnapped;
    }

    public override bool Execute()
    {
        if (_needTurnBlockCount == 0)
            return false;
        var blocks = GameEngine.GetNormalBlocks().FindAll(static block => block.IsActive);
        Rand.Game.Shuffle(blocks);
        GameEngine.RunTurn(
            Co_CreateTurnBlock(blocks.Take(_needTurnBlockCount).Select(static block => block.Index).ToList()),
            Layer
        );
        _needTurnBlockCount = 0;
        return true;
    }

    IEnumerator Co_CreateTurnBlock(List<int> cells)
    {
        var coming = cells.Count;
        foreach (var cell in cells)
            GameEngine.gameEffector.Throw(
                "sa_turn_block_move",
                "play",
                EConfig.Screen.TURN_BLOCK_MAKE_POS,
                cell,
                () =>
                {
                    GameEngine.gameEffector.DisplaySpriteAnimation("db_turn_block_make", cell);
                    LayerBlock!.ChangeBlockType(cell, EBlockType.ADD_TURN, TurnsOfBlock);
                    coming--;
                },
                EConfig.InGameSetting.MISSION_EFFECT_MOVE_SPEED
            );
        yield return Wait.For(() => coming == 0);
        GameEngine.gameFlowController!.AddFlow(EGameFlow.FLOW_OTHER_START);
    }

    public override void Reset()
    {
        base.Reset();
        _needTurnBlockCount = 0;
    }
}
