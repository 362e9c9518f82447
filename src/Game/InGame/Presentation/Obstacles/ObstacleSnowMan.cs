using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleSnowMan : AnimatedObstacle
{
    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        var colour = ((ECharacterType)((SnowManData)data).block_type).ToString().ToLowerInvariant();
        foreach (var slot in (ReadOnlySpan<string>)["hat", "mouth", "skarf"])
            GotoAndPlayAtBone(colour, slot);
    }
}
