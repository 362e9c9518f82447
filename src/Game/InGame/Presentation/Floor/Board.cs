using Zemvora2.InGame.Data.Board;
using Zemvora2.InGame.Handlers.Boards;
using Zemvora2.InGame.Object.Boards;
using static Zemvora2.EBoardType;

namespace Zemvora2;

/// <summary>One tile of the floor: the plain one under every cell, or a feature laid over it.</summary>
public class Board : TileObject
{
    const float DepthPerCell = 0.001f;

    /// <summary>The plain tile's picture is half transparent; it lies behind the carrots, so that they are not dimmed.</summary>
    const float PlainDepth = 2;

    SpriteView? rendererType;

    /// <summary>What it shows between the runs of its frames.</summary>
    Sprite? sourceSprite;

    public new BoardData? Data
    {
        get => data as BoardData;
        set => data = value;
    }

    public new EBoardType Type
    {
        get => (EBoardType)base.Type;
        set => base.Type = (int)value;
    }

    public override string TypeString => Type.ToString();
    public int HpValue => Data?.hp ?? 0;
    public bool IsExist => Type == EXIST;
    public bool IsIce => GetActualType(Type) == ICE_TILE;

    /// <summary>The frames of a straight belt; none for other tiles, and without a window.</summary>
    public List<Sprite> AnimationSprites { get; } = [];

    /// <summary>None brings its own picture back.</summary>
    public Sprite? CurrentRenderSprite
    {
        set => rendererType?.Sprite = value ?? sourceSprite;
    }

    /// <summary>False greys it out.</summary>
    public bool IsSpriteNormal
    {
        set => rendererType?.Color = value ? Color.White : new(0.5f, 0.5f, 0.5f, 1);
    }

    // --- kinds -----------------------------------------------------------------

    /// <summary>A view for the kind, still without a record.</summary>
    public static Board GetObject(EBoardType type, SceneObject parent) =>
        new SceneObject(nameof(Board), parent).Add(
            type switch
            {
                OBJECT_CREATOR => new BoardObjectCreator(),
                TELEPORTER_BLUE or TELEPORTER_RED => new BoardTeleporter(),
                CARPET_TILE => new BoardCarpetTile(),
                _ => new Board(),
            }
        );

    /// <summary>The kind without the layers that its code holds.</summary>
    public static EBoardType GetActualType(EBoardType type) =>
        GetBoardType(type) switch
        {
            ICE_TILE => ICE_TILE,
            RAINBOW_TILE when type != RAINBOW_TILE => type - (type - RAINBOW_TIRPO) % RainbowTileBoardData.Levels,
            _ => type,
        };

    /// <summary>The family of a kind: layers, colours and sizes share one handler and one record class.</summary>
    public static EBoardType GetBoardType(EBoardType type) =>
        type switch
        {
            >= ICE_TILE and <= ICE_MAX => ICE_TILE,
            TELEPORTER_BLUE or TELEPORTER_RED => TELEPORTER,
            >= RAINBOW_TIRPO and <= RAINBOW_WIXA_MAX => RAINBOW_TILE,
            >= CARROT_1X2 and <= CARROT_3X2 => CARROT,
            _ => type,
        };

    public static bool IsBetweenType(EBoardType type, EBoardType first, EBoardType last) =>
        type >= first && type <= last;

    public static bool IsEqualsType(EBoardType type, EBoardType other) => type == other;

    /// <summary>Blocks fall over it as over plain floor.</summary>
    public static bool IsNonGroundWaterTile(EBoardType type) =>
        type
            is (>= EXIST and <= OBJECT_CREATOR)
                or WATER_TILE
                or GROUND_TILE
                or CONVEYOR_BELT
                or CONVEYOR_BELT_CIRCULAR;

    /// <summary>Each cell's tiles lie a little before those of the cells before it.</summary>
    public static float GetZPos(int index) => -DepthPerCell * (index + 1);

    // --- looks -----------------------------------------------------------------

    /// <summary>The middle of what it covers.</summary>
    public Vector2 Middle
    {
        get
        {
            var (columns, rows) = CarrotHandler.SizeOf(Type);
            return Coordinate.ToPosition(Index) + Coordinate.ToMiddleOfSquare * new Vector2(columns - 1, rows - 1);
        }
    }

    public override void DrawItem() => DrawBoardItem(Data!);

    public void DrawBoardItem(BoardData record)
    {
        if (App.IsHeadless || TileLook.Of(record) is not { } look)
            return;
        Show(look.Picture, record.Kind == EXIST ? PlainDepth : GetZPos(record.index));
        rendererType!.Object.Rotation = look.Degrees;
        AnimationSprites.Clear();
        AnimationSprites.AddRange(look.Frames.Select(IGResourceManager.it.GetSprite).OfType<Sprite>());
    }

    public void SetEmptyTile() => Show(TileLook.Plain, PlainDepth);

    void Show(string picture, float depth)
    {
        rendererType ??= new SceneObject("Picture", Object).Add<SpriteView>();
        rendererType.Sprite = sourceSprite = IGResourceManager.it.GetSprite(picture);
        rendererType.Object.Depth = depth;
        IsSpriteNormal = true;
    }

    /// <summary>The marks that aim at it.</summary>
    public List<SpriteView> GetTargetingEffect() =>
        [.. Object.AllInChildren<SpriteView>().Where(static view => view.Name.Contains("targeting"))];

    public void Release() => Object.Destroy();

    protected override void OnSetWithoutData(string property) =>
        KzmDebug.Log($"Board_SET_{property} Data is NULL!!!!!!!");
}
