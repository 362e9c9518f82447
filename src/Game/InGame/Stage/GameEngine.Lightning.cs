namespace Zemvora2;

// The steps of a turn that only come with the lightning booster.
public sealed partial class GameEngine
{
    const double SecondsBetweenConversions = 0.2,
        SecondsAfterConversions = 0.4;

    LightningHandler Lightning => blockBoard!.LightningHandler!;

    internal void FLOW_LIGHTNING_ATTACK() => AttackLightning();

    /// <summary>Sends a bolt from each lightning block that has gone. Their strikes end as any explosion does.</summary>
    public void AttackLightning()
    {
        boardLayer.ChangeIntoWaterTileThroughHandler();
        List<int> points = [.. Lightning.ExplodedList];
        // These are on their way now: whoever asks meanwhile must not send them again.
        Lightning.ClearExplodeIndice();
        gameEffector.DisplayAttackLightning(points, Lightning.GetTargetsAsRequired(points.Count, this));
    }

    /// <summary>Light gathers at each large match of lightning; when the first is done, all begin to convert.</summary>
    internal void FLOW_CREATE_SPECIAL_LIGHTNING()
    {
        var hasStarted = false;
        foreach (var special in Lightning.GetSpecialLightningDatas())
        {
            SoundManager.Instance.Play("create_special_lightning_step_1", Sounds);
            gameEffector.DisplayDragonBoneAnimation(
                EInGameEffect.DB_CREATE_SPECIAL_LIGHTNING_STEP1,
                LightningHandler.GetAnimLabel(special),
                special.index,
                StartChangeToLightning
            );
        }

        void StartChangeToLightning(int _)
        {
            if (hasStarted)
                return;
            hasStarted = true;
            RunTurn(Co_ChangeToLightning());
        }
    }

    IEnumerator Co_ChangeToLightning()
    {
        var board = blockBoard!;
        var shapes = Lightning.GetWillChangedIndice().ConvertAll(static cells => new Queue<int>(cells));
        while (shapes.Select(TakeCellToConvert).Where(static cell => cell >= 0).ToList() is { Count: > 0 } targets)
        {
            board.ConvertBlockToLightning(targets);
            yield return Wait.Seconds(SecondsBetweenConversions);
            board.CreateLightBlock(targets);
        }
        yield return Wait.Seconds(SecondsAfterConversions);
        Lightning.ResetSpecialLightningDatas();
        // The random block is queued first, so that the explosion's end waits for it.
        var random = Lightning.randomIndex;
        Lightning.randomIndex = -1;
        if (random >= 0)
            SetAnimation(random, EAnimation.EXPLODE_NORMAL_WITH_RANDOM);
        board.RemoveAndExplodeSpecialLightning();
        board.RemoveBlock(random, isCheckMission: true);
    }

    /// <summary>The next free plain block of a shape, or -1. Lightning blocks on the way there will go with the rest.</summary>
    int TakeCellToConvert(Queue<int> shape)
    {
        while (shape.TryDequeue(out var cell))
        {
            var type = GetBlock(cell)?.Type;
            if (type is not (EBlockType.NORMAL or EBlockType.PASSIVE_LIGHTNING) || obstacleLayer.IsExist(cell))
                continue;
            Lightning.AddExplodedLightningIndex(cell);
            blockBoard!.SetWillExplode(cell, EExplodeDamage.DAMAGE_NORMAL);
            if (type == EBlockType.NORMAL)
                return cell;
        }
        return -1;
    }
}
