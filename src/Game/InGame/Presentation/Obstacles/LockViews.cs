/*
 * Shows locks with their remaining count, and the chain. Draw builds the picture and the number
 * figure, then calls Refresh, which turns chargeCount into digits in one of two layouts depending
 * on the type.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2;

/// <summary>A padlock with the number that is still to go.</summary>
public sealed class ObstacleLock : Obstacle
{
    const float NumberHeight = EConfig.TileObject.HEIGHT / -4.5f;

    /// <summary>
    /// Stays null without a display; each use goes through ?. and then does nothing.
    /// </summary>
    Figure? _number;

    bool IsOfLight => Type == EObstacleType.ENERGY_LOCK;

    protected override void Draw(ObstacleData data)
    {
        if (IsOfLight)
        {
            ShowFigure("db_energy_lock");
            GotoAndPlay("play");
        }
        else
            Show($"lock_{((LockData)data).lockType}_1");
        if (!App.IsHeadless)
            _number = new SceneObject("Number", Object) { Position = new(0, NumberHeight, -0.1f) }.Add(
                new Figure { Source = IsOfLight ? "db_energy_lock_number" : "db_obstacle_number" }
            );
        // Comes last, because the digits need the figure made just above.
        Refresh(data);
    }

    public override void Refresh(ObstacleData data)
    {
        var count = ((LockData)data).chargeCount;
        if (IsOfLight)
        {
            // 42 plays n_4 and n_2, 7 plays none and n_7, and 0 plays none and end.
            ShowDigit("tens_place_num", count < 10 ? "none" : $"n_{count / 10}");
            ShowDigit("unit_place_num", count == 0 ? "end" : $"n_{count % 10}");
        }
        else
            _number?.ShowCount(count);
    }

    void ShowDigit(string slot, string label) => _number?.Slot(slot)?.Child?.Play(label);
}

/// <summary>Holds the block below it until its lock opens.</summary>
public sealed class ObstacleLockChain : Obstacle
{
    protected override void Draw(ObstacleData data) => Show("lock_chain");
}

public static class ObstacleNumbers
{
    /// <summary>One digit stands in the middle, two side by side.</summary>
    public static void ShowCount(this Figure figure, int count)
    {
        void Put(string slot, int? digit) => figure.Slot(slot)?.Child?.Play(digit is null ? "n_none" : $"n_{digit}");

        // All three slots are set each time, so going from 10 to 9 blanks the pair and fills the
        // middle. A missing slot is skipped.
        Put("tens_place", count < 10 ? null : count / 10);
        Put("units_place", count < 10 ? null : count % 10);
        Put("single_units_place", count < 10 ? count : null);
    }
}
