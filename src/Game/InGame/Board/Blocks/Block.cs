namespace Zemvora2;

/// <summary>One piece on the board: what it is, what may be done with it, and how it falls.</summary>
public abstract partial class Block : TileObject
{
    EBlockTrait _traits;

    /// <summary>It travels inside an obstacle that moves with it, and keeps looking caught.</summary>
    public bool isCatchInSlidingObstacle;

    /// <summary>What shows it; none without a window.</summary>
    public IBlockView? View { get; set; }

    public new BlockData? Data => data as BlockData;
    public new EBlockType Type => (EBlockType)base.Type;

    public ECharacterType CharacterType
    {
        get => Data?.character_type ?? ECharacterType.NONE;
        set
        {
            if (Data is { } record)
                record.character_type = value;
            else
                KzmDebug.Log("SET_CharacterType Data is NULL!!!!!!!");
        }
    }

    /// <summary>Hit points, level, a number or turns, by kind.</summary>
    public int ConditionValue
    {
        get => Data?.condition_value ?? -1;
        set
        {
            if (Data is { } record)
                record.condition_value = value;
            else
                KzmDebug.Log("SET_ConditionValue Data is NULL!!!!!!!");
        }
    }

    /// <summary>Falls and can be swapped. What can't also holds up everything above it.</summary>
    public bool CanSliding => _traits.HasFlag(EBlockTrait.Slides);
    public bool CanShuffle => _traits.HasFlag(EBlockTrait.Shuffles);

    /// <summary>An explosion removes it.</summary>
    public virtual bool IsRemovable => _traits.HasFlag(EBlockTrait.Removable);
    public bool IsMatchable => _traits.HasFlag(EBlockTrait.Matchable);

    /// <summary>A match on its cell reaches the tiles and objects around it.</summary>
    public bool IsInteractableAtMatch => _traits.HasFlag(EBlockTrait.PassesMatchOn);

    /// <summary>Blasts of specials and lightning may hit it.</summary>
    public virtual bool IsAffectBySpecial => _traits.HasFlag(EBlockTrait.HitBySpecials);

    /// <summary>Its kind comes in the colours of the stage.</summary>
    public bool VariedByColor => InGameTypeHelper.IsColorVariedBlock(Type);

    /// <summary>Its colour's name, for debugging.</summary>
    public override string TypeString => CharacterType.ToString();

    /// <summary>The name of a special block's kind; empty for other blocks.</summary>
    public string SpecialTypeString => InGameTypeHelper.IsSpecialBliv(Type) ? Type.ToString() : "";

    /// <summary>Steel stays when it is hit and shows that in its own way.</summary>
    public static bool CheckOtherExplodeEffect(Block? block) => InGameTypeHelper.IsSteelBlock(block);

    public override Color Color
    {
        get => base.Color;
        set
        {
            base.Color = value;
            View?.Tint(value);
        }
    }

    public EBlockState State { get; private set; }

    /// <summary>A caught block stays caught while an obstacle says so.</summary>
    public void SetBlockState(EBlockState state)
    {
        if (state == State || IsKeptCaught)
            return;
        State = state;
        UpdateBlockState(state);
    }

    bool IsKeptCaught => State == EBlockState.CATCH && Object.AllInChildren<Obstacle>().Any(KeepsItsBlockCaught);

    /// <summary>One that was destroyed in this frame is still a child.</summary>
    static bool KeepsItsBlockCaught(Obstacle obstacle) =>
        obstacle.Exists() && obstacle.HasAttribute(EObstacleAttributeType.CanNotChangeBlockState);

    /// <summary>Gives it the look of a state.</summary>
    protected void UpdateBlockState(EBlockState state) => View?.ShowState(state);

    public override void OnUpdateData() => UpdateBlockState(State);

    public override void SetLock(bool isLocked)
    {
        IsActive = !isLocked;
        View?.ShowLock(isLocked);
    }

    /// <summary>For obstacles that catch a block or set it free: the look changes, the stored state doesn't.</summary>
    public void SetLockWithChangingFace(bool isLocked)
    {
        SetLock(isLocked);
        UpdateBlockState(isLocked ? EBlockState.CATCH : EBlockState.NORMAL);
    }

    public virtual void SetData(BlockData record)
    {
        data = record;
        InitProperties();
    }

    void InitProperties() => _traits = BlockKinds.TraitsOf(Type);

    /// <summary>Each callback comes once: at the end of the label's first run, and at its first marked moment. Without a figure the end comes at once.</summary>
    public void GotoAndPlay(string label, Action? complete = null, Action? trigger = null)
    {
        if (View?.TryPlay(label, complete, trigger) == true)
            return;
        if (View is not null)
            KzmDebug.LogError($"[Block] can not GotoAndPlay dragonbone!!! type : {Type}, label : {label}");
        complete?.Invoke();
    }

    /// <summary>Turns it upside down, or back.</summary>
    public void DoRotate() => Object.RotateTo(Object.Rotation == 0 ? -180 : 0, 1.5);

    public override void DrawItem() => Draw(Data!);

    public virtual void Draw(BlockData record)
    {
        Object.SetActive(true);
        if (record.initSprite)
            SetBlockState(EBlockState.NORMAL);
        Object.SetScale(1);
        Object.Rotation = 0;
        View?.Draw();
    }

    /// <summary>Forgets everything, for the pool.</summary>
    public virtual void Clear()
    {
        data = null;
        isCatchInSlidingObstacle = false;
        IsActive = true;
        State = EBlockState.NONE;
        Color = Color.White;
        ClearMovingPath();
        Tween.KillAll(Object);
        StopSteps();
        Object.SetScale(1);
        Object.SetActive(false);
    }

    public void Release()
    {
        Clear();
        Object.Destroy();
    }

    public void SetSortingOrder(int order) => View?.SetSortingOrder(order);
}
