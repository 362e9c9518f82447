namespace Zemvora2;

/// <summary>On a crate it sits small at the upper right, so that the planks below it can be counted.</summary>
public sealed class ObstacleCarpenterMinion : ObstacleMinion
{
    const float SeatedScale = 0.6f,
        SecondsToSitDown = 0.2f;

    static readonly Vector2 _seat = new(13, 12);

    /// <summary>From 0, on its feet, to 1.</summary>
    float _seated;

    protected override void OnFrame()
    {
        var isOnCrate = Object.GetInParents<ObstacleLayer>()?.GetObstacle(EObstacleType.WOOD, Index) is not null;
        var step = Time.Delta / SecondsToSitDown;
        _seated = Math.Clamp(_seated + (isOnCrate ? step : -step), 0, 1);
        var figure = dragon_bone_object!.Object;
        figure.Position2 = _seat * _seated;
        figure.SetScale(float.Lerp(1, SeatedScale, _seated));
    }
}
