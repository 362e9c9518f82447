namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A blast makes it rain a water block onto the cell below.</summary>
public sealed class CloudHandler : ObstacleHandler
{
    /// <summary>Where the clouds are that are about to rain.</summary>
    readonly List<int> _activeClouds = [];

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        if (RemoveBlocksInfo.IsSpecialExplode(kind) && GetObstacle(index) is not null && !_activeClouds.Contains(index))
            _activeClouds.Add(index);
    }

    public override EProcessResult IsProcess(EGameFlow flow, ESubscribeType type) =>
        flow == EGameFlow.FLOW_EXPLODE_DONE && type == ESubscribeType.Before ? EProcessResult.Yes : EProcessResult.No;

    protected override void RunFlow()
    {
        if (_activeClouds.Count > 0)
            GameEngine.animController.QueueDrops(EAnimation.CREATE_WATER_BLOCK_BY_CLOUD, _activeClouds);
        _activeClouds.Clear();
    }
}
