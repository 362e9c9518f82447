using static Zemvora2.EBlockType;

namespace Zemvora2;

/// <summary>Draws a block: plain ones as a picture for each state, the others as the figure of their kind.</summary>
public sealed class BlockView(Block block) : Behaviour, IBlockView
{
    /// <summary>How flat a block gets when it lands, and for how long.</summary>
    static readonly Vector2 _squash = new(1.14f, 0.84f);
    const double SquashSeconds = 0.3,
        AppearSeconds = 0.6;

    /// <summary>What a new random block plays first.</summary>
    const string Ready = "ready";

    static readonly string[] _faces = ["dummy", "tirpo", "vanu", "solpa", "ketrab", "uve", "wixa"];

    /// <summary>Where the number of a turn block stands; two toys hold their clock lower.</summary>
    const float UsualHeightOfTurns = -4;
    static readonly Dictionary<ECharacterType, float> _heightOfTurns = new()
    {
        [ECharacterType.TIRPO] = -8,
        [ECharacterType.VANU] = -5,
    };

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
    Figure? _figure;
    bool _isLocked;

    int Colour => Math.Max(0, (int)block.CharacterType);
    string Face => _faces[Colour < _faces.Length ? Colour : 0];

    protected override void OnCreate()
    {
        _body = new("Body", Object);
        _picture = _body.Add<SpriteView>();
    }

    public void Draw()
    {
        Tween.KillAll(_body);
        _body.SetScale(1);
        ShowLock(!block.IsActive); // it may have gone to the pool under lock
        ShowPicture(true);
        if (_figures.TryGetValue(block.Type, out var name))
        {
            _figure ??= new SceneObject(name, _body).Add(new Figure { Source = name });
            DressFigure(_figure);
            if (block.Type is SPECIAL_BLIV_RANDOM)
                Play(Ready);
            else if (block.Type is BORTEKI)
                Play("generate");
            else
                _figure.Play(LabelOf(block.State));
        }
        SetSortingOrder(0);
        ShowState(block.State);
        if (block.Type == ADD_TURN)
            DrawTurns();
    }

    /// <summary>A plus and the number of turns, on the clock that the toy holds.</summary>
    void DrawTurns()
    {
        if (_body.Find("Turns") is not { } turns)
        {
            turns = new("Turns", _body) { Depth = -0.1f };
            new SceneObject("Plus", turns) { Position2 = new(-9, -1) }.Add(
                new SpriteView { Sprite = IGResourceManager.it.GetSprite("turn_plus") }
            );
            new SceneObject("Number", turns) { Position2 = new(7, 0) }.Add<SpriteView>();
        }
        turns.Position2 = new(0, _heightOfTurns.GetValueOrDefault(block.CharacterType, UsualHeightOfTurns));
        turns.Find("Number")!.Get<SpriteView>()!.Sprite = IGResourceManager.it.GetSprite(
            $"turn_num_{block.ConditionValue}"
        );
    }

    public void ShowState(EBlockState state)
    {
        if (_figure is null)
            _picture.Sprite = PictureOf(state) is { } picture ? IGResourceManager.it.GetSprite(picture) : null;
        else if (block.Type == SPECIAL_BLIV_RANDOM && state is EBlockState.NORMAL or EBlockState.CATCH)
        {
            var isStillAppearing = state == EBlockState.NORMAL && _figure.LastAnimation == Ready;
            if (!isStillAppearing && LabelOf(state) != _figure.LastAnimation)
                _figure.Play(LabelOf(state));
        }
    }

    public void ShowPicture(bool isShown) => _picture.IsEnabled = isShown;

    string? PictureOf(EBlockState state) =>
        block.Type switch
        {
            NORMAL =>
                $"block_{Colour:D2}_{(state == EBlockState.NONE ? EBlockState.NORMAL : state).ToString().ToLowerInvariant()}",
            MATCHABLE_GEMSTONE => $"gem_stone_{block.ConditionValue:D2}",
            MATCHABLE_SPACESHIP => $"space_ship_{block.ConditionValue:D2}",
            METEOLITE => $"meteolite_{Math.Max(1, block.ConditionValue):D2}",
            ADD_TURN => $"turn_{Colour}",
            _ => null,
        };

    // --- figures -----------------------------------------------------------------

    string LabelOf(EBlockState state) =>
        block.Type switch
        {
            SPECIAL_BLIV_STRIPE_H => $"goggles_{Face}_c",
            SPECIAL_BLIV_STRIPE_V => $"goggles_{Face}",
            SPECIAL_BLIV_CIRCLE => $"{Face}_c",
            SPECIAL_BLIV_RANDOM when state == EBlockState.CATCH => "locked",
            STEEL_BLOCK_NORMAL => "normal",
            STEEL_BLOCK_STRIPE_H => "horizontal",
            STEEL_BLOCK_STRIPE_V => "vertical",
            STEEL_BLOCK_CIRCLE => "circle",
            TRIGGER_SNOW_BALL => "layer",
            MAGNETIC_FIELD or BILLIARD_BALL => "idle",
            _ => "play",
        };

    /// <summary>Gives the slots of a figure their colour and numbers.</summary>
    void DressFigure(Figure figure)
    {
        void Put(string slot, string label) => figure.Slot(slot)?.Child?.Play(label);

        switch (block.Type)
        {
            case >= STEEL_BLOCK_NORMAL and <= STEEL_BLOCK_CIRCLE:
                Put("faces", $"{Face}_normal");
                Put(
                    "glasses",
                    block.Type switch
                    {
                        STEEL_BLOCK_NORMAL => "empty",
                        STEEL_BLOCK_CIRCLE => $"{Face}_circle",
                        _ => $"{Face}_stripe",
                    }
                );
                Put("eletric", "unnamed");
                Put("eyes", $"e_{Colour}");
                break;
            case TRIGGER_SNOW_BALL:
                Put("tens_place_num", block.ConditionValue < 10 ? "none" : $"n_{block.ConditionValue / 10}");
                Put("unit_place_num", block.ConditionValue == 0 ? "end" : $"n_{block.ConditionValue % 10}");
                break;
            case BILLIARD_BALL:
                Put("number_inactive", $"n{block.ConditionValue}_");
                Put("number_active", $"n{block.ConditionValue}_");
                Put("ball_active", Face);
                break;
        }
    }

    public void Play(string label)
    {
        if (_figure is null)
            return;
        if (label == "hit")
            label = block.Type == STEEL_BLOCK_NORMAL ? "hit_normal" : "hit_special";
        _figure.Event += GoOn;
        _figure.Play(label);

        void GoOn(Figure figure, string name)
        {
            if (name != "complete")
                return;
            figure.Event -= GoOn;
            if (figure.LastAnimation == label)
                figure.Play(LabelOf(block.State));
        }
    }

    // --- what happens to it --------------------------------------------------------

    public void Tint(Color color)
    {
        _picture.Color = color;
        if (_figure is not null)
            _figure.Color = color;
    }

    public void ShowLock(bool isLocked)
    {
        if (_isLocked == isLocked || _figure is null)
            return;
        _isLocked = isLocked;
        // A locked figure stands still as a picture, where there is one.
        var still = !isLocked
            ? null
            : block.Type switch
            {
                SPECIAL_BLIV_STRIPE_H => $"block_{Colour:D2}_stripe",
                SPECIAL_BLIV_STRIPE_V => $"block_{Colour:D2}_stripe_v",
                SPECIAL_BLIV_CIRCLE => $"block_{Colour:D2}_circle",
                TRIGGER_ENERGY => "block_energy",
                BORTEKI => "borteki",
                _ => null,
            };
        _picture.Sprite = still is null ? null : IGResourceManager.it.GetSprite(still);
        _figure.Object.SetActive(still is null);
        _figure.Speed = isLocked ? 0 : 1;
    }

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

    public void Appear()
    {
        Tween.KillAll(_body);
        _body.SetScale(0.5f);
        _body.ScaleTo(1, AppearSeconds).Ease(Eases.OutElastic);
    }

    public void SetSortingOrder(int order)
    {
        _picture.SortingOrder = order;
        if (_figure is not null)
            _figure.SortingOrder = order;
    }
}
