namespace Zemvora2;

/// <summary>An obstacle as it stands on the board: its record, how it gets on with the block on its cell, and what is seen of it.</summary>
public abstract class Obstacle : TileObject
{
    SpriteView? _picture;

    /// <summary>Those of its kind, unless they change with its strength.</summary>
    public virtual EObstacleAttributeType AttributeType => ObstacleTraits.Of(Type).Attributes;

    public new ObstacleData? Data
    {
        get => base.Data as ObstacleData;
        set => base.Data = value;
    }
    public new EObstacleType Type
    {
        get => (EObstacleType)base.Type;
        set => base.Type = (int)value;
    }
    public int HpValue => Data?.hp ?? 0;

    public override string TypeString => Type.ToString();

    /// <summary>The skeleton of those that move.</summary>
    public DragonBonesAnimation? dragon_bone_object { get; protected set; }

    /// <summary>The skeleton of the few that play tracks instead of labels.</summary>
    public Common.SimpleSpine? spine_object { get; protected set; }

    /// <summary>It encloses the block of its cell.</summary>
    public bool IsRestrict => IsRestrictEnableMatch || IsRestrictDisableMatch;
    public bool IsRestrictEnableMatch =>
        HasAttribute(EObstacleAttributeType.IncludeBlock | EObstacleAttributeType.CanMatchBlock);
    public bool IsRestrictDisableMatch => HasAttribute(EObstacleAttributeType.IncludeBlock);

    /// <summary>A touch does not change the look of its block.</summary>
    public bool IsNoClickWithBlock => HasAttribute(EObstacleAttributeType.CanNotChangeBlockStateByClick);

    public static bool IsEqualsType(int type, EObstacleType kind) => type == (int)kind;

    public bool HasAttribute(EObstacleAttributeType mask) => (AttributeType & mask) == mask;

    /// <summary>It stands on the cell, if only with a part of itself.</summary>
    public bool Covers(int index) => Index == index || Data is MultiIndexObstacleData wide && wide.HasIndex(index);

    // --- life ------------------------------------------------------------------

    public virtual void SetData(ObstacleData data) => Data = data;

    public override void DrawItem() => Draw(Data!);

    protected virtual void Draw(ObstacleData data) => Refresh(data);

    /// <summary>Shows what the record says now.</summary>
    public virtual void Refresh(ObstacleData data) { }

    /// <summary>A locked obstacle is out of play: nothing hits it.</summary>
    public override void SetLock(bool isLocked) => IsActive = !isLocked;

    public virtual void Destroy() => Object.Destroy();

    // --- looks -----------------------------------------------------------------

    protected void Show(string picture)
    {
        if (App.IsHeadless)
            return;
        _picture ??= Object.Add<SpriteView>();
        _picture.Sprite = IGResourceManager.it.GetSprite(picture);
    }

    public override void SetDefaultImage() => Show(TypeString.ToLowerInvariant());

    /// <summary>Under lock the still picture that is named like its kind takes the place of its skeleton.</summary>
    protected void ShowLockedLook(bool isLocked)
    {
        dragon_bone_object?.Object.SetActive(!isLocked);
        if (isLocked)
            SetDefaultImage();
        _picture?.IsEnabled = isLocked;
    }

    /// <summary>Shows a figure, which plays its labels: the one that is named like the class, unless another is given.</summary>
    protected void ShowFigure(string? name = null) => dragon_bone_object = AddFigure(name ?? GetType().Name);

    /// <summary>Of its picture, or without one of its skeleton.</summary>
    public override Color Color
    {
        get => Tinted?.Color ?? Color.White;
        set => Tinted?.Color = value;
    }

    ITinted? Tinted =>
        (ITinted?)(_picture is { IsEnabled: true } ? _picture : null)
        ?? dragon_bone_object?.Figure
        ?? spine_object?.Skeleton;

    /// <summary>Plays a label on the figure in one slot, such as a colour or a digit.</summary>
    public void GotoAndPlayAtBone(string label, string slot)
    {
        if (dragon_bone_object is null)
            KzmDebug.LogError($"The obstacle {Type} has no skeleton to play {label} at {slot}");
        else if (!App.IsHeadless)
            dragon_bone_object.GotoAndPlayAtBone(label, slot);
    }

    /// <summary>Each callback comes once: at the end of the label's first run, and at its first marked moment. A skeleton that is missing, hidden or locked plays nothing: both come at once.</summary>
    public void GotoAndPlay(string label, Action? complete = null, Action? trigger = null)
    {
        if (dragon_bone_object is null)
            KzmDebug.LogError($"[Obstacle] can not GotoAndPlay dragonbone!!! type : {(int)Type}, label : {label}");
        if (!IsActive || dragon_bone_object is not { Object.IsActive: true })
        {
            dragon_bone_object?.GotoAndPlay(label);
            trigger?.Invoke();
            complete?.Invoke();
            return;
        }
        if (complete is not null)
            dragon_bone_object.AddEventListenerOnce(DBEvent.COMPLETE, complete);
        if (trigger is not null)
            dragon_bone_object.AddEventListenerOnce(DBEvent.TRIGGER, trigger);
        dragon_bone_object.GotoAndPlay(label);
    }

    /// <summary>Plays a label; waiting on the answer waits for the end of its first run.</summary>
    public IWait PlayToEnd(string label)
    {
        var isOver = false;
        GotoAndPlay(label, () => isOver = true);
        return Wait.For(() => isOver || !this.Exists());
    }
}
