using Zemvora2.Common;

namespace Zemvora2;

/// <summary>
/// Shows every passing effect of the board. The rules wait for the ends of many: those take their time without a window as well,
/// while what is only there to be looked at is left out.
/// </summary>
public sealed partial class GameEffectController : Behaviour
{
    /// <summary>An effect has ended; or, when a table names it, one of its labels has and it goes on.</summary>
    public delegate void Callback(Dictionary<string, string>? param);

    const string Sounds = "ingame";

    const string HintMark = "hint_effect",
        StageClearNotice = "StageClear";

    // What lies over what, beside the blocks with an order of 0: taken blocks pass between the dimmed board and the effects.
    const int DimmedOrder = 3;
    public const int EffectOrder = 10,
        NumberOrder = 20;

    const float DimmedAlpha = 0.75f;
    public const double DimSeconds = 0.15;

    /// <summary>A lesson's darkness lies before the obstacles and behind the effects.</summary>
    const float LessonDepth = 20;

    /// <summary>Over the bars of the stage.</summary>
    public const int FlightOrder = 30;

    SceneObject? _dimmed;
    SimpleDragonBones? stageSuccessEffect;
    Camera? _camera;

    /// <summary>An effect or an item has darkened the board.</summary>
    bool _isDimmed;

    public GameEngine gameEngine { get; set; } = null!;

    static EffectResourceLoader Pools => EffectResourceLoader.it;

    static Vector2 PlaceOf(int index) => Coordinate.ToPosition(index, excludeMinusIndex: false);

    static int CellAt(Vector2 place) => Coordinate.ToIndex(place.X, place.Y);

    /// <summary>The camera whose view the dimming has to cover, and in which numbers stand whole.</summary>
    public void SetCamera(Camera? camera) => _camera = _numberPlaces.Camera = camera;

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

    static bool IsSeenOrAwaited(Delegate? onComplete, Delegate? onTrigger) =>
        !App.IsHeadless || onComplete is not null || onTrigger is not null;

    /// <summary>Plays a film once over a cell. Both callbacks get the cell; the trigger comes at the marked frame, with its number.</summary>
    public void DisplaySpriteAnimation(
        string name,
        int index,
        Action<int>? onComplete = null,
        Action<int, int>? onTrigger = null
    ) => DisplayFilm(name, PlaceOf(index), index, onComplete, onTrigger);

    public void DisplaySpriteAnimation(
        string name,
        Vector2 place,
        Action<int>? onComplete = null,
        Action<int, int>? onTrigger = null
    ) => DisplayFilm(name, place, CellAt(place), onComplete, onTrigger);

    void DisplayFilm(string name, Vector2 place, int index, Action<int>? onComplete, Action<int, int>? onTrigger)
    {
        if (IsSeenOrAwaited(onComplete, onTrigger))
            GetSpriteAnimation(name, place)
                .OnComplete(() => onComplete?.Invoke(index))
                .OnTrigger(frame => onTrigger?.Invoke(index, frame));
    }

    /// <summary>Plays a label once over a cell, which the callback at its end gets. The trigger comes at its first marked moment.</summary>
    public void DisplayDragonBoneAnimation(
        string name,
        string label,
        int index,
        Action<int>? onComplete = null,
        Action? onTrigger = null,
        float timeScale = 1
    ) => DisplayDragonBoneAnimation(name, label, PlaceOf(index), onComplete, onTrigger, timeScale);

    public void DisplayDragonBoneAnimation(
        string name,
        string label,
        Vector2 place,
        Action<int>? onComplete = null,
        Action? onTrigger = null,
        float timeScale = 1
    )
    {
        if (!IsSeenOrAwaited(onComplete, onTrigger))
            return;
        var effect = GetBoneEffect(name, place);
        effect.SetTimeScale(timeScale);
        effect.PlayAndHide(label, () => onComplete?.Invoke(CellAt(place)), onTrigger);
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
        DisplayDragonBoneAnimation(name, label, index, _ => isOver = true, timeScale: speed);
        return Wait.For(() => isOver);
    }

    /// <summary>The same for a film.</summary>
    public IWait PlayFilmToEnd(string name, int index)
    {
        var isOver = false;
        DisplaySpriteAnimation(name, index, _ => isOver = true);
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
    public void DisplayDimmedEffect(Vector3 place, bool enable, double seconds = DimSeconds)
    {
        _isDimmed = enable;
        var dimmed = GetDimmed();
        Tween.KillAll(dimmed.Object);
        if (enable)
        {
            dimmed.Object.Position = place;
            dimmed.SortingOrder = DimmedOrder;
            dimmed.Object.SetActive(true);
        }
        dimmed.FadeTo(enable ? DimmedAlpha : 0, seconds).OnDone(() => dimmed.Object.SetActive(enable));
    }

    /// <summary>
    /// For lessons: darkens the board but for what was brought nearer than the layers lie.
    /// It gives way to an effect's darkness, since a lesson is still fading when the move that it taught goes off.
    /// </summary>
    public void DimByDepth(float alpha)
    {
        if (_isDimmed)
            return;
        var dimmed = GetDimmed();
        Tween.KillAll(dimmed.Object);
        dimmed.Object.Position = new(EConfig.Screen.CENTER_POS, LessonDepth);
        dimmed.SortingOrder = 0;
        dimmed.Color = Color.Black.WithAlpha(alpha);
        dimmed.Object.SetActive(alpha > 0);
    }

    /// <summary>The sprite that darkens the stage. It is twice as large as the view, so that it needn't lie in the middle.</summary>
    public Image GetDimmed()
    {
        if (_dimmed is null)
        {
            _dimmed = new SceneObject("Dimmed", Object);
            var zoom = _camera is null ? 1 : 2 * _camera.HalfHeight / Camera.Frame.Y;
            _dimmed.AddRect().Size = Camera.Frame * zoom * 2;
            _dimmed.Add(new Image { Color = Color.Black.WithAlpha(0) });
        }
        return _dimmed.Get<Image>()!;
    }

    /// <summary>The goal is reached.</summary>
    public void DisplayStageResultEffect(Callback callback)
    {
        var notice = stageSuccessEffect!;
        Place(notice, new(EConfig.Screen.CENTER_POS, 0), FlightOrder).PlayAnimation("play", forced: true);
        SoundManager.Instance.Play("mission_success", Sounds);
        notice.OnAnimationComplete += End;

        void End(string _)
        {
            notice.OnAnimationComplete -= End;
            notice.Object.SetActive(false);
            callback(null);
        }
    }
}
