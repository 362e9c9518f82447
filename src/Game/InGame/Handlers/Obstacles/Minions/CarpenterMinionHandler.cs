/*
 * Moves carpenter minions cell by cell and turns the cells they leave into wood. The moving type
 * decides whether GetAttackTargetIndices searches the four neighbours by priority or follows the
 * positions in the data; both claim the one cell chosen, which may be the carpenter's own.
 * Co_Running then builds on the old cell, moves the minion and clears the block at its new place.
 * The hit points of the wood serve as its thickness, for building, for choosing a cell and for the
 * shield in CheckHit.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Walks over the board and leaves wood behind. Where it can't go it builds under itself; standing on wood it fears no plain match.</summary>
public sealed class CarpenterMinionHandler : MinionHandler
{
    const int MostWood = 5;
    const float MOVE_TIME = 0.3f,
        WindUpSeconds = 0.2f,
        RestSeconds = 1;

    /// <summary>Carpenters that are in one of their two pauses. The last to end it makes the sound for all.</summary>
    int movedCarpenterCount;

    /// <summary>
    /// Wood under the carpenter stops normal explosions only; other kinds reach the base method
    /// however thick the wood is.
    /// </summary>
    public override void CheckHit(int index, ERemoveBlockInfo kind, int subDamage)
    {
        if (GetObstacle(index) is null)
            return;
        var isShielded = RemoveBlocksInfo.IsNormalExplode(kind) && WoodOn(index) > 0;
        if (!isShielded)
            base.CheckHit(index, kind, subDamage);
    }

    /// <summary>
    /// No wood counts as 0, so callers can compare thickness without a null check.
    /// </summary>
    int WoodOn(int cell) => Layer.GetObstacle(EObstacleType.WOOD, cell)?.HpValue ?? 0;

    static bool HasWoodObstacle(List<Obstacle> obstacles) =>
        obstacles.Exists(static obstacle => obstacle.Type == EObstacleType.WOOD);

    // --- where to ----------------------------------------------------------------

    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion)
    {
        var data = (CarpenterMinionData)minion.Data;
        return (MinionData.EMovingType)data.movingType switch
        {
            MinionData.EMovingType.DEFAULT => GetAttackTargetIndexByPriority(minion.Index),
            MinionData.EMovingType.SPECIFIC => GetAttackTargetIndexBySpecific(minion.Index, data),
            _ => [],
        };
    }

    /// <summary>
    /// The order of the priority list decides, and a neighbour is taken for the first entry that
    /// any of them meets. Shuffling beforehand makes the pick random among neighbours that meet the
    /// same entry. If no entry is met the result is empty, unlike the case of staying, which
    /// returns the carpenter's own cell.
    /// </summary>
    List<int> GetAttackTargetIndexByPriority(int index)
    {
        var neighbours = Shuffled(IndexChecker.GetFourDirectionIndices(index)).FindAll(IsLeftByOthers);
        foreach (var wanted in CarpenterMinionData.GetPriorityList())
        {
            // It doesn't leave its wood for a thicker one.
            if (neighbours.FindAll(cell => Holds(cell, wanted)) is [var best, ..])
                return Claim([WoodOn(index) < WoodOn(best) ? index : best]);
        }
        return [];
    }

    /// <summary>A cell of the field on which no other carpenter stands or wants to.</summary>
    bool IsLeftByOthers(int cell) => IsInField(cell) && !IsClaimed(cell) && GetObstacle(cell) is null;

    /// <summary>
    /// An obstacle entry looks at wood alone, by its exact hit points. The last case asks for a
    /// bare cell, with neither block nor obstacle.
    /// </summary>
    bool Holds(int cell, PriorityData wanted) =>
        wanted.objectType switch
        {
            PriorityData.EObjectType.BLOCK => (int?)GameEngine.GetBlock(cell)?.Type == wanted.type,
            PriorityData.EObjectType.OBSTACLE => WoodOn(cell) == wanted.hp,
            _ => GameEngine.GetBlock(cell) is null && !Layer.IsExist(cell),
        };

    List<int> GetAttackTargetIndexBySpecific(int index, CarpenterMinionData data)
    {
        if (string.IsNullOrEmpty(data.positions))
        {
            KzmDebug.LogError($"[CarpenterMinionHandler] positions data is null or empty! index -> {index}");
            return [];
        }
        // A step that can't be taken gives the carpenter's own cell, so it still acts and thickens
        // the wood there. The sign is tested first, so a negative result is never used as a cell.
        var target = IndexChecker.CalcDirection(index, data.GetNextWay());
        var isOpen = target >= 0 && IsLeftByOthers(target) && CheckObstacleInPath(target);
        return Claim([isOpen ? target : index]);
    }

    /// <summary>Whether nothing is in the way: it walks over wood.</summary>
    bool CheckObstacleInPath(int cell) =>
        !Layer.IsExist(cell) || Layer.GetObstacle(EObstacleType.WOOD, cell) is { IsActive: true };

    // --- building ------------------------------------------------------------------

    protected override IEnumerator Co_Running(ObstacleMinion minion, List<int> targets)
    {
        var target = targets[0];
        var standing = Layer.GetObstacle(target);
        // Checked again at the start of the move, as the board may have changed since the choice.
        // Wood is walkable, and the minion itself is found here when it stays where it is.
        if (standing.Count > 0 && !HasWoodObstacle(standing) && !standing.Contains(minion))
        {
            KzmDebug.LogWarning($"[CarpenterMinionHandler] can not move to index {target}");
            yield break;
        }
        // Has to come before the move: new wood is made only while the carpenter is still listed
        // on the cell.
        ChangeToWoodObstacle(minion.Index);
        minion.DisplayAttackAnimation(GetHPLabel(minion.Data), onDone: null);
        SoundManager.Instance.Play("attack_carpenter_minion", "sfx_ingame");
        yield return Co_Move(minion, target);
        RemoveBlock(minion.Index);
    }

    /// <summary>
    /// Clears the block, then builds one step. A carpenter alone on the cell gets new wood of 1;
    /// existing wood grows by 1 up to the limit, so 4 becomes 5 and 5 stays. Beside another
    /// obstacle without wood, nothing is built.
    /// </summary>
    void ChangeToWoodObstacle(int cell)
    {
        RemoveBlock(cell);
        if (Layer.GetObstacle(cell) is [{ Type: EObstacleType.CARPENTER_MINION }])
        {
            Play("create_wood_by_carpenter");
            var record = ObstacleData.CreateObstacleData(EObstacleType.WOOD, cell, hp: 1);
            Layer.CreateObstacleHasData(record, isAddList: true);
        }
        else if (Layer.GetObstacle(EObstacleType.WOOD, cell) is { HpValue: < MostWood } wood)
        {
            wood.Data!.hp++;
            wood.Refresh(wood.Data);
        }
    }

    void RemoveBlock(int cell) => GameEngine.RemoveBlock(cell, checkMission: false);

    IEnumerator Co_Move(ObstacleMinion minion, int target)
    {
        yield return Co_Pause(WindUpSeconds, "create_wood_by_carpenter");
        var group = new GroupActivity();
        group.AddActor(minion, new FromIndexMoveActivity(target, MOVE_TIME));
        yield return group.Co_Play();
        Layer.MoveObstacle(minion, target);
        yield return Co_Pause(RestSeconds, "attack_carpenter_minion");
    }

    /// <summary>
    /// With two carpenters pausing together the count goes to 2; the first to end leaves 1 and is
    /// silent, the second reaches 0 and plays the sound.
    /// </summary>
    IEnumerator Co_Pause(float seconds, string closingSound)
    {
        movedCarpenterCount++;
        yield return Wait.Seconds(seconds);
        movedCarpenterCount--;
        if (movedCarpenterCount == 0)
            Play(closingSound);
    }
}
