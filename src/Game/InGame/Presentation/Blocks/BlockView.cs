using static Zemvora2.EBlockType;

namespace Zemvora2;

/// <summary>Draws a block: plain ones as a picture for each state, the others as the figure of their kind.</summary>
public sealed class BlockView(Block block) : Behaviour, IBlockView
{
    /// <summary>How flat a block gets when it lands, and for how long.</summary>
    static readonly Vector2 _squash = new(1.14f, 0.84f);
    const double SquashSeconds = 0.3,
        AppearSeconds = 0.6;

    /// <summary>A special block always laughs as a plain one does under the finger, so there it swells.</summary>
    const float TouchedScale = 1.12f;

    /// <summary>What a random block plays while something holds it.</summary>
    const string Locked = "locked";

    /// <summary>
    /// The colour number is the index, and the names are parts of the figures' labels, so their
    /// order matters.
    /// </summary>
    static readonly string[] _faces = ["dummy", "tirpo", "vanu", "solpa", "ketrab", "uve", "wixa"];

    /// <summary>The middle of the badge that turn blocks wear, and the size of the signs on it.</summary>
    static readonly Vector2 _turnBadge = new(15.5f, -23.5f);
    const float TurnSignScale = 0.85f;

    /// <summary>The figure of each kind that moves. The others are pictures.</summary>
    static readonly Dictionary<EBlockType, string> _figures = new()
    {
        [SPECIAL_BLIV_STRIPE_H] = "BlockSpecialBliv",
        [SPECIAL_BLIV_STRIPE_V] = "BlockSpecialBliv",
        [SPECIAL_BLIV_CIRCLE] = "BlockSpecialBliv",
        [SPECIAL_BLIV_RANDOM] = "BlockRandomBliv",
        [STEEL_BLOCK_NORMAL] = "BlockSteel",
        [STEEL_BLOCK_STRIPE_H] = "BlockSteel",
        [STEEL_BLOCK_STRIPE_V] = "BlockSteel",
        [STEEL_BLOCK_CIRCLE] = "BlockSteel",
        [TRIGGER_ENERGY] = "BlockEnergy",
        [TRIGGER_WATER] = "BlockWater",
        [TRIGGER_SNOW_BALL] = "BlockSnowBall",
        [PASSIVE_LIGHTNING] = "BlockLightning",
        [PASSIVE_FIRE_CRACKER] = "BlockFireCracker",
        [MAGNETIC_FIELD] = "BlockMagnetic",
        [BORTEKI] = "BlockBorteki",
        [LAZER_BULLET] = "BlockBullet",
        [ENERGY_LOCK_KEY] = "BlockLockEnergy",
        [BILLIARD_BALL] = "BlockBilliardBall",
    };

    /// <summary>Carries the pictures, so that landing can squash them while the rules move the block itself.</summary>
    SceneObject _body = null!;
    SpriteView _picture = null!;
    DragonBonesAnimation? _figure;
    bool _isLocked;

    /// <summary>
    /// A negative character type counts as 0, which keeps it usable as an index and in picture
    /// names.
    /// </summary>
    int Colour => Math.Max(0, (int)block.CharacterType);
    /// <summary>
    /// Colours 0 to 6 have a name of their own; 7 and above fall back to "dummy".
    /// </summary>
    string Face => _faces[Colour < _faces.Length ? Colour : 0];

    protected override void OnCreate()
    {
        _body = new("Body", Object);
        _picture = _body.Add<SpriteView>();
    }

    public void Draw()
    {
        // A tween left over from landing or appearing would go on changing the scale that the next
        // line sets.
        Tween.KillAll(_body);
        _body.SetScale(1);
        ShowPicture(true);
        if (_figures.TryGetValue(block.Type, out var name))
            DrawFigure(name);
        // This follows DrawFigure so that a figure made just now gets the order too.
        SetSortingOrder(0);
        ShowState(block.State);
        if (block.Type == ADD_TURN)
            DrawTurns();
    }

    /// <summary>A plus and the number of turns, on the toy's badge.</summary>
    void DrawTurns()
    {
        // The badge is built at the first call and found by name afterwards; only the number's
        // picture changes. A condition value of 5 shows "turn_num_5".
        if (_body.Find("Turns") is not { } turns)
        {
            turns = new("Turns", _body) { Depth = -0.1f, Position2 = _turnBadge };
            turns.SetScale(TurnSignScale);
            new SceneObject("Plus", turns) { Position2 = new(-8, 0) }.Add(
                new SpriteView { Sprite = IGResourceManager.it.GetSprite("turn_plus") }
            );
            new SceneObject("Number", turns) { Position2 = new(8, 0) }.Add<SpriteView>();
        }
        turns.Find("Number")!.Get<SpriteView>()!.Sprite = IGResourceManager.it.GetSprite(
            $"turn_num_{block.ConditionValue}"
        );
    }

    public void ShowState(EBlockState state)
    {
        // Of the kinds with a figure, only special and random blocks react to a state; the others
        // play on unchanged.
        if (_figure is null)
            _picture.Sprite = PictureOf(state) is { } picture ? IGResourceManager.it.GetSprite(picture) : null;
        else if (block is BlockSpecialBliv)
            ShowSpecialState(state);
        else if (block is BlockRandomBliv)
            ShowRandomState(state);
    }

    void ShowSpecialState(EBlockState state)
    {
        var shape = block.Type switch
        {
            SPECIAL_BLIV_STRIPE_H => "row",
            SPECIAL_BLIV_STRIPE_V => "column",
            _ => "circle",
        };
        // CLICK has no picture of its own and uses the plain one, enlarged below. Colour 3 with a
        // horizontal stripe gives "special_03_row_hit" on HIT and "special_03_row" on CLICK;
        // colour 0 uses the pictures of colour 1.
        var hasOwnFace = state is EBlockState.HIT or EBlockState.SLIDING or EBlockState.CATCH;
        var picture = $"special_{Math.Max(1, Colour):D2}_{shape}" + (hasOwnFace ? "_" + NameOf(state) : "");
        _figure!.Figure.Slot("body")!.Picture = IGResourceManager.it.GetSprite(picture);
        _figure.Object.SetScale(state == EBlockState.CLICK ? TouchedScale : 1);
    }

    /// <summary>
    /// NONE is drawn as NORMAL, so a plain block of colour 3 without a state shows
    /// "block_03_normal".
    /// </summary>
    static string NameOf(EBlockState state) =>
        (state == EBlockState.NONE ? EBlockState.NORMAL : state).ToString().ToLowerInvariant();

    /// <summary>It looks caught or free, but a new one first comes to the end of its appearance.</summary>
    void ShowRandomState(EBlockState state)
    {
        var playing = _figure!.GetPlayingLabel();
        // Leaving an animation that already plays avoids starting it over at each repeated CATCH.
        // NORMAL acts only on "locked", so it does not cut "ready" short.
        if (state == EBlockState.CATCH && playing != Locked)
            _figure.GotoAndPlay(Locked);
        else if (state == EBlockState.NORMAL && playing == Locked)
            _figure.GotoAndPlay("play");
    }

    /// <summary>
    /// Hides the picture alone; a figure stays visible.
    /// </summary>
    public void ShowPicture(bool isShown) => _picture.IsEnabled = isShown;

    /// <summary>
    /// A null clears the picture. Condition values fill the numbers of gems, ships and meteorites,
    /// the last from 1 up: 0 gives "meteolite_01".
    /// </summary>
    string? PictureOf(EBlockState state) =>
        block.Type switch
        {
            NORMAL => $"block_{Colour:D2}_{NameOf(state)}",
            MATCHABLE_GEMSTONE => $"gem_stone_{block.ConditionValue:D2}",
            MATCHABLE_SPACESHIP => $"space_ship_{block.ConditionValue:D2}",
            METEOLITE => $"meteolite_{Math.Max(1, block.ConditionValue):D2}",
            ADD_TURN => $"turn_{Colour}",
            _ => null,
        };

    // --- figures -----------------------------------------------------------------

    void DrawFigure(string name)
    {
        // The figure is made once and kept, so a view can be redrawn only for kinds that share a
        // figure name, as the four steel kinds do.
        _figure ??= DragonBonesAnimation.Create(name, _body);
        _figure.RemoveAllEventListeners(); // what its last user waited for
        // Needs the figure, because ShowLock does nothing without one.
        ShowLock(!block.IsActive); // it may have gone to the pool under lock
        if (block is BlockSteel)
            DressSteel();
        // These two play an entrance first, and Rest takes over when it completes. Rest looks up
        // its label at that moment, so a random block locked meanwhile settles on "locked".
        if (block is BlockRandomBliv)
            TryPlay("ready", Rest, null);
        else if (block is BlockBorteki)
            TryPlay("generate", Rest, null);
        else
            Rest();
    }

    public void Rest() => _figure?.GotoAndPlay(RestLabel);

    /// <summary>
    /// The label depends on type and colour: colour 1 gives "goggles_tirpo_c" for a horizontal
    /// stripe and "goggles_tirpo" for a vertical one. A random block neither locked nor caught
    /// falls through to "play".
    /// </summary>
    string RestLabel =>
        block.Type switch
        {
            SPECIAL_BLIV_STRIPE_H => $"goggles_{Face}_c",
            SPECIAL_BLIV_STRIPE_V => $"goggles_{Face}",
            SPECIAL_BLIV_CIRCLE => $"{Face}_c",
            SPECIAL_BLIV_RANDOM when _isLocked || block.State == EBlockState.CATCH => Locked,
            STEEL_BLOCK_NORMAL => "normal",
            STEEL_BLOCK_STRIPE_H => "horizontal",
            STEEL_BLOCK_STRIPE_V => "vertical",
            STEEL_BLOCK_CIRCLE => "circle",
            TRIGGER_SNOW_BALL => "layer",
            MAGNETIC_FIELD or BILLIARD_BALL => "idle",
            _ => "play",
        };

    void DressSteel()
    {
        // Both stripe directions wear the same glasses; the direction itself comes from RestLabel.
        var glasses = block.Type switch
        {
            STEEL_BLOCK_NORMAL => "empty",
            STEEL_BLOCK_CIRCLE => $"{Face}_circle",
            _ => $"{Face}_stripe",
        };
        PlayAtSlot($"{Face}_normal", "faces");
        PlayAtSlot(glasses, "glasses");
        PlayAtSlot("unnamed", "eletric");
        PlayAtSlot($"e_{Colour}", "eyes");
    }

    /// <summary>
    /// Does nothing when the figure, the slot or its child is missing.
    /// </summary>
    public void PlayAtSlot(string label, string slot) => _figure?.GetSlotByName(slot)?.Child?.Play(label);

    /// <summary>
    /// False means there is no figure and neither callback will run, so a caller waiting on one
    /// must go on by itself.
    /// </summary>
    public bool TryPlay(string label, Action? complete, Action? trigger)
    {
        if (_figure is null)
            return false;
        // Listening starts before the label does, so a mark at its very beginning is heard too.
        if (trigger is not null)
            _figure.AddEventListenerOnce(DBEvent.TRIGGER, trigger);
        _figure.GotoAndPlay(label, complete);
        return true;
    }

    // --- what happens to it --------------------------------------------------------

    public void Tint(Color color)
    {
        _picture.Color = color;
        _figure?.Figure.Color = color;
    }

    /// <summary>Most kinds look the same under lock.</summary>
    public void ShowLock(bool isLocked)
    {
        // Without a figure not even the flag changes. A repeated call stops here as well, so
        // redrawing an unlocked block does not restart its animation.
        if (_isLocked == isLocked || _figure is null)
            return;
        _isLocked = isLocked;
        var still = isLocked ? StillPicture : null;
        // The picture, otherwise empty for these kinds, takes the figure's place while locked: a
        // vertical stripe of colour 2 shows "block_02_stripe_v". Kinds without a still keep their
        // figure active, and unlocking empties the picture again.
        _picture.Sprite = still is null ? null : IGResourceManager.it.GetSprite(still);
        _figure.Object.SetActive(still is null);
        // A magnetic block freezes on its current frame and goes on from there when freed.
        if (block is BlockMagnetic)
            _figure.SetTimeScale(isLocked ? 0 : 1);
        else if (block is BlockRandomBliv)
            _figure.GotoAndPlay(isLocked ? Locked : "play");
    }

    /// <summary>What stands in for the figure of a locked block.</summary>
    string? StillPicture =>
        block.Type switch
        {
            SPECIAL_BLIV_STRIPE_H => $"block_{Colour:D2}_stripe",
            SPECIAL_BLIV_STRIPE_V => $"block_{Colour:D2}_stripe_v",
            SPECIAL_BLIV_CIRCLE => $"block_{Colour:D2}_circle",
            TRIGGER_ENERGY => "block_energy",
            _ => null,
        };

    /// <summary>
    /// Each landing starts again from the full squash. At a height of 0.84 the body is shifted by
    /// -0.16 of half a cell's height, and the shift reaches 0 as the scale returns to 1. The
    /// elastic ease overshoots 1 on the way, which briefly turns the shift round.
    /// </summary>
    public void Squash()
    {
        Tween.KillAll(_body);
        _body.Scale = _squash;
        // Its foot stays on the ground.
        _body
            .ScaleTo(1, SquashSeconds)
            .Ease(Eases.OutElastic)
            .OnUpdate(_ => _body.Position2 = new(0, (_body.Scale.Y - 1) * EConfig.TileObject.HALF_HEIGHT));
    }

    /// <summary>
    /// Grows from half size and takes over from a squash that is still running.
    /// </summary>
    public void Appear()
    {
        Tween.KillAll(_body);
        _body.SetScale(0.5f);
        _body.ScaleTo(1, AppearSeconds).Ease(Eases.OutElastic);
    }

    /// <summary>
    /// Picture and figure get the same order, so a still that replaces the figure under lock sorts
    /// as the figure did.
    /// </summary>
    public void SetSortingOrder(int order)
    {
        _picture.SortingOrder = order;
        _figure?.SetSortingOrder(order);
    }
}
