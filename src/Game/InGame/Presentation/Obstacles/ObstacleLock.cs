using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2;

/// <summary>A padlock with the number that is still to go.</summary>
public sealed class ObstacleLock : Obstacle
{
    const float NumberHeight = EConfig.TileObject.HEIGHT / -4.5f;

    Figure? _number;

    bool IsOfLight => Data is LockData { IsEnergyLock: true };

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
        Refresh(data);
    }

    public override void Refresh(ObstacleData data)
    {
        var count = ((LockData)data).chargeCount;
        if (IsOfLight)
        {
            ShowDigit("tens_place_num", count < 10 ? "none" : $"n_{count / 10}");
            ShowDigit("unit_place_num", count == 0 ? "end" : $"n_{count % 10}");
        }
        else
            _number?.ShowCount(count);
    }

    void ShowDigit(string slot, string label) => _number?.Slot(slot)?.Child?.Play(label);
}
