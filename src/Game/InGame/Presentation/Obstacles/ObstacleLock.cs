/*
 * Shows a lock and counts it down. Draw builds either an energy lock with an animated figure and
 * two digit places, or a plain lock with a picture for its type. ReduceCount lowers an energy lock
 * at once, but starts an effect for a plain one and lowers its data only when that ends. Until
 * then the old count still stands in the data, and _countEffects keeps the number in front.
 */
namespace Zemvora2;

/// <summary>A padlock with the number that is still to go.</summary>
public sealed class ObstacleLock : Obstacle
{
    /// <summary>Below these the type of a lock is the colour of the blocks that open it.</summary>
    public const int TYPE_MINION_LOCK = 7,
        TYPE_ENERGY_LOCK = 8;

    const float RestingDepth = -0.1f,
        CountingDepth = -65;
    static readonly Vector2 _numberPlace = new(0, EConfig.TileObject.HEIGHT / -4.5f);

    /// <summary>None without a window.</summary>
    Figure? _db_number;
    /// <summary>
    /// A counter and not a flag, because a second effect can start before the first has ended.
    /// </summary>
    int _countEffects;

    public new LockData Data => (LockData)base.Data!;

    /// <summary>The number goes down when the effect ends.</summary>
    public bool isCountEffectRunning => _countEffects > 0;

    protected override void Draw(ObstacleData data)
    {
        if (Data.IsEnergyLock)
        {
            ShowFigure(EInGameEffect.DB_ENERGY_LOCK);
            GotoAndPlay("play");
            // The number has to be added before the count is set, or the count would have nothing
            // to appear on.
            AddNumber(EInGameEffect.DB_ENERGY_LOCK_NUMBER);
            SetCountForEnergyLock(Data.chargeCount);
        }
        else
        {
            Show($"lock_{Data.lockType}_1");
            AddNumber(EInGameEffect.DB_OBSTACLE_NUMBER);
            SetCount(Data.chargeCount);
        }
    }

    void AddNumber(string figure)
    {
        if (!App.IsHeadless)
            _db_number = new SceneObject("Number", Object) { Position = new(_numberPlace, RestingDepth) }.Add(
                new Figure { Source = figure }
            );
    }

    public void SetCount(int count)
    {
        // The sound belongs to plain locks, and is also played for the first count in Draw.
        ObstacleHandler.Play("lock_counting");
        _db_number?.ShowCount(count);
    }

    public void SetCountForEnergyLock(int count)
    {
        // 27 shows "n_2" and "n_7", 5 shows "none" and "n_5", and 0 shows "none" and "end".
        _db_number?.gotoAndPlayAtBone(count < 10 ? "none" : $"n_{count / 10}", "tens_place_num");
        _db_number?.gotoAndPlayAtBone(count == 0 ? "end" : $"n_{count % 10}", "unit_place_num");
    }

    /// <summary>An energy lock goes down by one at once, whatever the count.</summary>
    public void ReduceCount(int count, GameEffectController? effects)
    {
        // After the stage is cleared, or without effects, the count in the data stays as it is
        // too.
        if (GameEngine.IS_CLEARED || effects is null)
            return;
        if (Data.IsEnergyLock)
        {
            GotoAndPlay("charge", () => GotoAndPlay("play"));
            Data.ReduceCount(1);
            SetCountForEnergyLock(Data.chargeCount);
            return;
        }
        // Counted before PlaceNumber, which reads it to bring the number forward.
        _countEffects++;
        PlaceNumber();
        effects.DisplaySpriteAnimation(
            EInGameEffect.SA_LOCK_EFFECT,
            Coordinate.ToPosition(Index) + _numberPlace,
            CountDown
        );

        void CountDown(int _)
        {
            // Taken off even if the lock has gone meanwhile; only the rest needs a lock that still
            // exists.
            _countEffects--;
            if (!this.Exists())
                return;
            // Each effect takes off its own count when it ends: from 9, effects of 2 and 3 lead to
            // 7 and then 4.
            Data.ReduceCount(count);
            SetCount(Data.chargeCount);
            // The number goes back only after the last running effect.
            PlaceNumber();
        }
    }

    /// <summary>While the effect plays, the number lies before it.</summary>
    void PlaceNumber()
    {
        _db_number?.Object.Depth = isCountEffectRunning ? CountingDepth : RestingDepth;
        _db_number?.SortingOrder = isCountEffectRunning ? GameEffectController.NumberOrder : 0;
    }

    public void DisplayExplodeEnergyLock(Action<Obstacle> callback)
    {
        // The number is an object of its own and would otherwise stay visible over the explosion.
        // The callback gets the lock when that has ended.
        _db_number?.Object.SetActive(false);
        GotoAndPlay("explode", () => callback(this));
    }
}
