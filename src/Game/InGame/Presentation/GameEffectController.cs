namespace Zemvora2;

/// <summary>Shows every passing effect of the board. Callbacks come when the effect ends, and the rules wait for them.</summary>
public sealed class GameEffectController : Behaviour
{
    public GameEngine gameEngine { get; set; } = null!;
    /// <summary>A gained turn is flying to the turn counter.</summary>
    public bool IsTurnCounting { get; set; }

    public void PreloadResources() { }
    public void Clear() { }

    public void SetHintEffect(List<Vector2>? positions, bool enable) { }
    public void DisplayDimmedEffect(float x, float y, float z, bool enable) { }
    public void DisplayStageResultEffect(bool isClear, Action done) => done();
    public void DisplayScoreAnimation(int index, ECharacterType character, int score) { }
    /// <summary>Flies from a removed object to its goal's icon; the callback gets the goal's slot, or the object's kind.</summary>
    public void DisplayMissionCountingEffect(TileObject item, int order, Action<object> done) => throw new NotImplementedException();

    public void DisplaySpriteAnimation(string name, int index, Action<int>? onComplete = null, Action<int, int>? onTrigger = null)
    {
        After(0.1, onTrigger is null ? null : () => onTrigger(index, 1));
        After(0.5, onComplete is null ? null : () => onComplete(index));
    }

    void After(double seconds, Action? call) { if (call is not null) Tween.Run(Object, seconds, static _ => { }).OnDone(call); }

    public void DisplayDragonBoneAnimation(string name, string label, int index, Action<int>? onComplete = null, float timeScale = 1) => onComplete?.Invoke(index);

    /// <summary>For looks alone: nobody waits for it.</summary>
    public void Play(string name, int index) { }

    // --- blocks that go ------------------------------------------------------

    public void DisplayNormalExplodeEffect(float x, float y, ECharacterType character) { }
    /// <summary>As the kind of block wants it.</summary>
    public void DisplayExplodeEffectByType(int index, Block block) { }
    public void DisplayTurnBlockExplodeEffect(int index, int turns) { }
    public void DisplayScoreEffect(float x, float y, ECharacterType character, int score) { }
    public void DisplayStripeBulletEffect(int index, string label, bool isVertical, int range) { }
    public void DisplayQepBulletEffect(int index, bool isVertical, int range) { }
    public void DisplayCircleBlivExplodeEffect(int index, int effectKey, string label) { }
    public void DisplayFireCrackerEffect(int index) { }
    /// <summary>At a cell, or with -1 in the middle of the screen. It is ready when the blocks may fly in.</summary>
    public void DisplayRandomBlivExplodeEffect(int index, string label, int sortingOrder, Action? onReady = null, Action? onDone = null)
    {
        After(0.5, onReady);
        After(1.5, onDone);
    }

    // --- mission blocks and qep ----------------------------------------------

    public void DisplayMatchableObjUpgrade(int index, Block block, Action done) => After(0.5, done);
    /// <summary>The callback comes when the hammer strikes.</summary>
    public void DisplayQepHammerAnimation(Vector2 place, Action onHit) => After(0.5, onHit);
    public void DisplayQepSingleExplodeEffect(int index) { }
}
