namespace Zemvora2;

/// <summary>
/// Shows every passing effect of the board. The rules wait for the ends of many: those take their time without a window as well,
/// while what is only there to be looked at is left out.
/// </summary>
public sealed partial class GameEffectController : Behaviour
{
    const string Sounds = "ingame";

    const string HintMark = "hint_effect",
        StageClearNotice = "StageClear";

    // What lies over what, beside the blocks with an order of 0: taken blocks pass between the dimmed board and the effects.
    const int DimmedOrder = 3;
    public const int EffectOrder = 10,
        NumberOrder = 20;

    const float DimmedAlpha = 0.75f;

    /// <summary>Before the obstacles, behind the effects.</summary>
    const float DimmedDepth = 20;

    /// <summary>Over the bars of the stage.</summary>
    public const int FlightOrder = 30;

    SceneObject? _dimmed;

    public GameEngine gameEngine { get; set; } = null!;

    static EffectResourceLoader Pools => EffectResourceLoader.it;

    static Vector2 PlaceOf(int index) => Coordinate.ToPosition(index, excludeMinusIndex: false);

    // --- effects by name -------------------------------------------------------

    /// <summary>An effect in its place, to be played and put away by the one who asks for it.</summary>
    public DragonBonesAnimation GetBoneEffect(string name, Vector2 place, int sortingOrder = EffectOrder) =>
        GetDragonBoneAnimation(name, new(place, 0), sortingOrder);

    public DragonBonesAnimation GetDragonBoneAnimation(string name, Vector3 place, int sortingOrder = EffectOrder) =>
        Place(Pools.GetBoneEffect(name, Object), place, sortingOrder);

    /// <summary>A film in its place. It plays once by itself and goes.</summary>
    public SpriteAnimation GetSpriteAnimation(string name, Vector2 place, int sortingOrder = EffectOrder) =>
        Place(Pools.GetSpriteAnimation(name, Object), new(place, 0), sortingOrder);

    /// <summary>Switches an effect on, without anything that its last user did to it.</summary>
    static T Place<T>(T effect, Vector3 place, int sortingOrder = EffectOrder)
        where T : Behaviour
    {
        var (item, figure) = (effect.Object, effect.Get<Figure>()!);
        (item.Position, item.Rotation, item.Scale) = (place, 0, Vector2.One);
        (figure.SortingOrder, figure.Speed, figure.Color) = (sortingOrder, 1, Color.White);
        item.SetActive(true);
        return effect;
    }

    static bool IsSeenOrAwaited(Action? onComplete, Action? onTrigger) =>
        !App.IsHeadless || onComplete is not null || onTrigger is not null;

    /// <summary>Plays a film once over a cell. The trigger comes at its marked frame.</summary>
    public void DisplaySpriteAnimation(string name, int index, Action? onComplete = null, Action? onTrigger = null) =>
        DisplaySpriteAnimation(name, PlaceOf(index), onComplete, onTrigger);

    public void DisplaySpriteAnimation(string name, Vector2 place, Action? onComplete = null, Action? onTrigger = null)
    {
        if (IsSeenOrAwaited(onComplete, onTrigger))
            GetSpriteAnimation(name, place)
                .OnComplete(onComplete)
                .OnTrigger(onTrigger is null ? null : _ => onTrigger());
    }

    public void DisplayDragonBoneAnimation(
        string name,
        string label,
        int index,
        Action? onComplete = null,
        Action? onTrigger = null,
        float timeScale = 1
    ) => DisplayDragonBoneAnimation(name, label, PlaceOf(index), onComplete, onTrigger, timeScale);

    public void DisplayDragonBoneAnimation(
        string name,
        string label,
        Vector2 place,
        Action? onComplete = null,
        Action? onTrigger = null,
        float timeScale = 1
    )
    {
        if (!IsSeenOrAwaited(onComplete, onTrigger))
            return;
        var effect = GetBoneEffect(name, place);
        effect.SetTimeScale(timeScale);
        effect.PlayAndHide(label, onComplete, onTrigger);
    }

    public void DisplaySpineEffect(string name, string label, int index)
    {
        if (App.IsHeadless)
            return;
        var effect = Pools.GetSpineEffect(name);
        effect.Object.SetParent(Object, keepWorld: false);
        Place(effect, new(PlaceOf(index), 0)).PlayAnimationAndHide(label);
    }

    /// <summary>Plays an effect once over a cell; waiting on the answer waits for its end.</summary>
    public IWait PlayToEnd(string name, string label, int index, float speed = 1)
    {
        var isOver = false;
        DisplayDragonBoneAnimation(name, label, index, () => isOver = true, timeScale: speed);
        return Wait.For(() => isOver);
    }

    /// <summary>The same for a film.</summary>
    public IWait PlayFilmToEnd(string name, int index)
    {
        var isOver = false;
        DisplaySpriteAnimation(name, index, () => isOver = true);
        return Wait.For(() => isOver);
    }

    // --- the board as a whole ----------------------------------------------------

    /// <summary>Marks the cells of a move that the player could make, or takes the marks away.</summary>
    public void SetHintEffect(List<Vector2>? positions, bool enable)
    {
        if (App.IsHeadless)
            return;
        if (enable)
            foreach (var place in positions ?? [])
                Pools.Create(new(HintMark, Object, "Play", new(place, 0)));
        else
            Pools.DestroyEffects(HintMark);
    }

    /// <summary>Darkens everything but taken blocks and effects.</summary>
    public void DisplayDimmedEffect(bool enable)
    {
        if (App.IsHeadless)
            return;
        var dimmed = GetDimmed();
        dimmed.SortingOrder = DimmedOrder;
        Tween.KillAll(dimmed.Object);
        dimmed.Color = Color.Black.WithAlpha(enable ? DimmedAlpha : 0);
        dimmed.Object.SetActive(enable);
    }

    /// <summary>Darkens the board but for what was brought nearer than the layers lie.</summary>
    public void DimByDepth(float alpha)
    {
        var dimmed = GetDimmed();
        dimmed.SortingOrder = 0;
        Tween.KillAll(dimmed.Object);
        dimmed.Color = Color.Black.WithAlpha(alpha);
    }

    /// <summary>The sprite that darkens the stage, switched on.</summary>
    public Image GetDimmed()
    {
        if (_dimmed is null)
        {
            _dimmed = new SceneObject("Dimmed", Object) { Position2 = EConfig.Screen.CENTER_POS, Depth = DimmedDepth };
            _dimmed.AddRect().Size = Camera.Frame * 2;
            _dimmed.Add(new Image { Color = Color.Black.WithAlpha(0) });
        }
        _dimmed.SetActive(true);
        return _dimmed.Get<Image>()!;
    }

    /// <summary>The goal is reached.</summary>
    public void DisplayStageResultEffect(Action done)
    {
        SoundManager.Instance.Play("mission_success", Sounds);
        GetBoneEffect(StageClearNotice, EConfig.Screen.CENTER_POS, FlightOrder).PlayAndHide("play", done);
    }
}
