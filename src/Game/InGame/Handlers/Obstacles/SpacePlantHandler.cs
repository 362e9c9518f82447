/*
 * Takes plants through Shock, Wait, Attack and Disappear, with hitSpacePlants holding those that
 * were hit and have yet to leave. CheckHit lists a plant, CheckFlowToStart asks for the flow while
 * the list has entries, and Co_Running sets them to Attack and waits. The steps in between are
 * driven by OnAnimationComplete, which makes the cages and then removes the plant. RemoveObstacle
 * shortens the list, which lets the wait end.
 */
using Zemvora2.InGame.Object.Obstacles;
using static Zemvora2.InGame.Object.Obstacles.ObstacleSpacePlant;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A hit startles a plant. At the end of the turn it puts a cage over every free block around it, and goes.</summary>
public sealed class SpacePlantHandler : ObstacleHandler
{
    readonly List<ObstacleSpacePlant> hitSpacePlants = [];

    public SpacePlantHandler() => NextFlow = EGameFlow.FLOW_OBSTACLE_START;

    public override void InitShape(Obstacle plant) =>
        ((ObstacleSpacePlant)plant).AnimationCompleteEvent = OnAnimationComplete;

    public override void RemoveObstacle(Obstacle plant)
    {
        base.RemoveObstacle(plant);
        hitSpacePlants.Remove((ObstacleSpacePlant)plant);
    }

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        // One sound is played however many plants are added: from 1 listed to 3 is one sound, and
        // a hit on a plant already listed is silent.
        var before = hitSpacePlants.Count;
        CheckHitAround(index, around, kind);
        if (hitSpacePlants.Count > before)
            Play("space_plant_attacked");
    }

    public override void CheckHit(Obstacle obstacle, ERemoveBlockInfo kind)
    {
        var plant = (ObstacleSpacePlant)obstacle;
        // A second hit must neither restart the Shock animation nor list the plant twice.
        if (hitSpacePlants.Contains(plant))
            return;
        hitSpacePlants.Add(plant);
        plant.State = StateType.Shock;
    }

    // --- the attack --------------------------------------------------------------

    public override bool CheckFlowToStart() => hitSpacePlants.Count > 0;

    protected override void RunFlow()
    {
        alreadyWorked = false;
        StartCoroutineFlow();
    }

    /// <summary>One that steam has covered since it was hit can't move, and is not waited for.</summary>
    protected override IEnumerator Co_Running(object[] args)
    {
        foreach (var plant in hitSpacePlants)
            plant.State = StateType.Attack;
        // Looks at the list afresh at each step, since plants leave it through RemoveObstacle
        // while this waits.
        while (hitSpacePlants.Exists(static plant => plant.IsActive))
            yield return null;
        // Drops those that were passed over as inactive; left in, they would make CheckFlowToStart
        // true again.
        hitSpacePlants.Clear();
    }

    public void OnAnimationComplete(ObstacleSpacePlant plant)
    {
        switch (plant.State)
        {
            case StateType.Shock:
                plant.State = StateType.Wait;
                break;
            case StateType.Attack:
                CreateSpacePlantJail(plant.Index);
                Play("space_plant_escape");
                plant.State = StateType.Disappear;
                break;
            case StateType.Disappear:
                Layer.RemoveObstacle(plant, isDestroyView: true, isCheckMission: true);
                break;
        }
    }

    public void CreateSpacePlantJail(int spacePlantIndex)
    {
        foreach (var cell in IndexChecker.GetEightDirectionIndices(spacePlantIndex, isCW: true))
        {
            // A cell that already holds an obstacle is passed over, so one within reach of two
            // plants gets a single cage.
            if (GameEngine.GetBlock(cell) is not { } block || Layer.IsExist(cell))
                continue;
            var record = ObstacleData.CreateObstacleData(EObstacleType.SPACE_PLANT_JAIL, cell, hp: 1);
            ((ObstacleSpacePlantJail)Layer.CreateObstacleHasData(record, isAddList: true)!).Spawn();
            block.SetBlockState(EBlockState.CATCH);
        }
    }

    public override void Reset()
    {
        base.Reset();
        hitSpacePlants.Clear();
    }
}
