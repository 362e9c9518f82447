namespace Zemvora2;

/// <summary>
/// Shows every passing effect of the board. The rules wait for the ends of many: those take their time without a window as well,
/// while what is only there to be looked at is left out.
/// </summary>
public sealed partial class GameEffectController : Behaviour
{
    const string Sounds = "ingame";

    // What lies over what, beside the blocks with an order of 0: taken blocks pass between the dimmed board and the effects.
    const int DimmedOrder = 3,
        EffectOrder = 10,
        NumberOrder = 20;

    /// <summary>Before the obstacles, behind the effects.</summary>
    const float DimmedDepth = 20;

    /// <summary>Over the bars of the stage.</summary>
    public const int FlightOrder = 30;

    /// <summary>Made before play, so that the first large cascade needs no time for it.</summary>
    static readonly (string Name, int Count)[] _atStart =
    [
        ("sa_explode_block_normal", 18),
        ("sa_randomBlivExplode", 10),
        ("db_block_mission", 6),
        ("db_explode_stripe", 4),
        ("sa_circleExplode", 2),
        ("db_explode_randombliv", 2),
    ];

    readonly Dictionary<string, List<EffectAnimation>> _effects = [];
    SceneObject? _dimmed;

    public GameEngine gameEngine { get; set; } = null!;

    public void PreloadResources()
    {
        if (App.IsHeadless)
            return;
        gameEngine.boardLayer.GetHandler<InGame.Handlers.Boards.WaterwayHandler>()?.CreateWaterFlowEffect();
        foreach (var (name, count) in _atStart)
            for (var i = 0; i < count; i++)
                Make(name);
    }

    /// <summary>The stage is over: whatever still plays ends without a word.</summary>
    public void Clear()
    {
        foreach (var effect in _effects.Values.SelectMany(static effects => effects))
            effect.Object.Destroy();
        _effects.Clear();
        _dimmed?.Destroy();
        _dimmed = null;
    }

    // --- effects by name -------------------------------------------------------

    /// <summary>An effect in its place, to be played and put away by the one who asks for it.</summary>
    public EffectAnimation GetBoneEffect(string name, Vector2 place, int sortingOrder = EffectOrder)
    {
        var effect =
            (_effects.TryGetValue(name, out var effects) ? effects.Find(static effect => effect.IsFree) : null)
            ?? Make(name);
        (effect.Object.Position2, effect.Object.Rotation) = (place, 0);
        effect.Object.SetScale(1);
        (effect.Figure.SortingOrder, effect.Figure.Speed) = (sortingOrder, 1);
        effect.Object.SetActive(true);
        return effect;
    }

    EffectAnimation Make(string name)
    {
        var item = new SceneObject(name, Object);
        var effect = item.Add(new EffectAnimation(item.Add(new Figure { Source = name })));
        item.SetActive(false);
        if (!_effects.TryGetValue(name, out var effects))
            _effects[name] = effects = [];
        effects.Add(effect);
        return effect;
    }

    /// <summary>Plays an effect once over a cell. The trigger comes at its marked moment.</summary>
    public void DisplaySpriteAnimation(string name, int index, Action? onComplete = null, Action? onTrigger = null) =>
        DisplayDragonBoneAnimation(name, "play", index, onComplete, onTrigger);

    public void DisplayDragonBoneAnimation(
        string name,
        string label,
        int index,
        Action? onComplete = null,
        Action? onTrigger = null
    ) =>
        DisplayDragonBoneAnimation(
            name,
            label,
            Coordinate.ToPosition(index, excludeMinusIndex: false),
            onComplete,
            onTrigger
        );

    public void DisplayDragonBoneAnimation(
        string name,
        string label,
        Vector2 place,
        Action? onComplete = null,
        Action? onTrigger = null
    )
    {
        if (!App.IsHeadless || onComplete is not null || onTrigger is not null)
            GetBoneEffect(name, place).PlayAndHide(label, onComplete, onTrigger);
    }

    /// <summary>Plays an effect once over a cell; waiting on the answer waits for its end.</summary>
    public IWait PlayToEnd(string name, string label, int index, float speed = 1)
    {
        var isOver = false;
        var effect = GetBoneEffect(name, Coordinate.ToPosition(index));
        effect.Figure.Speed = speed;
        effect.PlayAndHide(label, () => isOver = true);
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
                GetBoneEffect("hint_effect", place).Play("Play");
        else if (_effects.TryGetValue("hint_effect", out var marks))
            marks.ForEach(static mark => mark.Hide());
    }

    /// <summary>Darkens everything but taken blocks and effects.</summary>
    public void DisplayDimmedEffect(bool enable)
    {
        if (App.IsHeadless)
            return;
        var dimmed = GetDimmed();
        dimmed.SortingOrder = DimmedOrder;
        Tween.KillAll(dimmed.Object);
        dimmed.FadeTo(enable ? 0.6f : 0, 0.2);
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
        GetBoneEffect("StageClear", EConfig.Screen.CENTER_POS, FlightOrder).PlayAndHide("play", done);
    }
}
