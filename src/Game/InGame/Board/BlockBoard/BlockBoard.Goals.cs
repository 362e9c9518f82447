namespace Zemvora2.InGame;

// What the board's blocks do for the goals of the stage.
partial class BlockBoard
{
    /// <summary>Counts a block that leaves the board.</summary>
    public void CountBlockMission(Block block)
    {
        if (block.Type is > EBlockType.START and <= EBlockType.SPECIAL_BLIV_RANDOM)
        {
            if (_engine.CheckCurrMission(MissionController.EMissionClearType.Explode))
            {
                _engine.CheckMissionAndDelayCount(block);
                if (InGameTypeHelper.IsSpecialBliv(block))
                    _engine.CheckMissionAndDelayCount(block, GetRemoveBlockInfoTypeWhileChain(block.Type));
            }
            if (block.CharacterType != ECharacterType.NONE)
                _engine.RecordRemovedInfo(block);
        }
        // With the booster no block of the lightning's colour comes, so a goal that asks for it takes lightning.
        if (block is BlockSteel or BlockLightning { IsConverted: false })
            _engine.CheckMissionAndDelayCount(block);
        if (block.Type == EBlockType.BILLIARD_BALL)
        {
            SoundManager.Instance.Play("billard_ball_remove", Sounds);
            _engine.DecreaseMissionCount(EBlockType.BILLIARD_BALL);
        }
        _engine.obstacleLayer.DecreseSlotBoxChargeCount(block.CharacterType, 1);
    }

    /// <summary>A trigger block that was put above its goal leaves at once.</summary>
    public void CheckTriggerBlockArrived(Block? block)
    {
        if (block is not BlockTriggerable || !IsAboveGoal(block))
            return;
        BlockTriggerable.SetArrived(block);
        CountArrivedBlock(block);
        RemoveBlock(block, isCheckMission: true);
    }

    /// <summary>The same for every trigger block that nothing holds, after something has moved the blocks.</summary>
    public void CheckAndApplyTriggerGoal()
    {
        foreach (var block in blocksData.OfType<BlockTriggerable>().Where(IsFreeAboveGoal).ToList())
        {
            CountArrivedBlock(block, isShown: false);
            RemoveBlock(block, isCheckMission: true);
        }
    }

    bool IsAboveGoal(Block block) => _engine.StageData.IsEndPoint(block.Index + EConfig.Screen.HORIZONTAL);

    bool IsFreeAboveGoal(Block block) =>
        block.IsActive
        && IsAboveGoal(block)
        && !_engine.obstacleLayer.GetObstacleData(block.Index).Exists(InGameTypeHelper.IsLockableObstacle);

    void CountArrivedBlock(Block block, bool isShown = true)
    {
        if (isShown)
            _engine.gameEffector.DisplaySpriteAnimation(EInGameEffect.SA_ENERGY_ARRIVE_AT_END_POINT, block.Index);
        SoundManager.Instance.Play("arrive_energy", Sounds);
        _engine.CheckMissionAndDelayCount(block);
    }

    /// <summary>Fully grown gem stones are won and ships take off; true when there was one, and the explosions then carry the turn on.</summary>
    public bool MatchableMissionBlockAction()
    {
        var grown = blocksData
            .OfType<BlockMatchableObj>()
            .Where(static block => block.ConditionValue == BlockMatchableObj.MATCHABLE_OBJ_MAX_CONDITION)
            .ToList();
        foreach (var block in grown)
        {
            var index = block.Index;
            ShowExplosion(block);
            if (InGameTypeHelper.IsSpaceShip(block))
            {
                _engine.SetAnimation(index, EAnimation.EXPLODE_SPECIAL);
                continue;
            }
            _engine.inGameScoreController!.ApplyScore(index, ECharacterType.RANDOM, 50);
            _engine.CheckMissionAndDelayCount(block);
            RemoveBlock(block, isCheckMission: true);
        }
        if (grown.Count > 0)
            CheckExplodeListDone();
        return grown.Count > 0;
    }

    /// <summary>A carried charge or key goes: it flies to what it is for.</summary>
    public void PlayLazerCharging(int index, Block block)
    {
        if (block.Type == EBlockType.LAZER_BULLET)
        {
            if (_engine.obstacleLayer.GetHandler<LazerHandler>()?.SendCharge(index) != true)
                _engine.gameEffector.DisplayDragonBoneAnimation(EInGameEffect.DB_EXPLODE_BULLET, "play", index);
        }
        else if (block.Type == EBlockType.ENERGY_LOCK_KEY)
            _engine.obstacleLayer.GetHandler<EnergyLockHandler>()?.SendCharge(index);
    }
}
