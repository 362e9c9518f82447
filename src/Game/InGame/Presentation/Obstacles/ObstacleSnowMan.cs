/*
 * Draws a figure whose hat, mouth and skarf take the colour of the record's block_type.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleSnowMan : AnimatedObstacle
{
    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        // The enum's name in lower case is the label, so TIRPO plays "tirpo"; renaming a colour
        // would lose its picture.
        var colour = ((ECharacterType)((SnowManData)data).block_type).ToString().ToLowerInvariant();
        foreach (var slot in (ReadOnlySpan<string>)["hat", "mouth", "skarf"])
            GotoAndPlayAtBone(colour, slot);
    }

    /// <summary>Under lock he stands still in his resting pose.</summary>
    public override void SetLock(bool isLocked)
    {
        base.SetLock(isLocked);
        PlayIdle();
    }
}
