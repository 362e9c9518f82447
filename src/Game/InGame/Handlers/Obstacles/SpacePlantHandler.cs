namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A hit startles a plant. At the end of the turn it puts a cage over every free block around it, and goes.</summary>
public sealed class SpacePlantHandler : ObstacleHandler
{
    readonly List<Obstacle> _hitPlants = [];

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        var before = _hitPlants.Count;
        CheckHitAround(index, around, kind);
        if (_hitPlants.Count > before)
            Play("space_plant_attacked");
    }

    public override void CheckHit(Obstacle plant, ERemoveBlockInfo kind)
    {
        if (_hitPlants.Contains(plant))
            return;
        _hitPlants.Add(plant);
        ((SleepingObstacle)plant).Startle();
    }

    public override bool CheckFlowToStart() => _hitPlants.Count > 0;

    protected override void RunFlow()
    {
        alreadyWorked = false;
        StartCoroutineFlow();
    }

    protected override IEnumerator Co_Running(object[] args)
    {
        foreach (var plant in _hitPlants)
            plant.GotoAndPlay(
                "attack",
                () =>
                {
                    CreateSpacePlantJail(plant.Index);
                    Play("space_plant_escape");
                    plant.GotoAndPlay(
                        "disappear",
                        () =>
                        {
                            _hitPlants.Remove(plant);
                            Layer.RemoveObstacle(plant, isDestroyView: true, isCheckMission: true);
                        }
                    );
                }
            );
        while (_hitPlants.Count > 0)
            yield return null;
    }

    void CreateSpacePlantJail(int plant)
    {
        foreach (var cell in IndexChecker.GetEightDirectionIndices(plant, isCW: true))
        {
            if (GameEngine.GetBlock(cell) is not { } block || Layer.IsExist(cell))
                continue;
            Layer
                .CreateObstacleHasData(
                    ObstacleData.CreateObstacleData(EObstacleType.SPACE_PLANT_JAIL, cell, 1),
                    isAddList: true
                )
                ?.GotoAndPlay("spawn");
            Play("space_plant_jail_creation");
            block.SetBlockState(EBlockState.CATCH);
        }
    }
}
