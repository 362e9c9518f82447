namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>Stands over a block, which can't be matched. It runs off after it has left the board.</summary>
public sealed class ObstacleWater : AnimatedObstacle
{
    public void DisplayCreateAnimation(Action<int> onDone) => PlayOnce("create", () => onDone(Index));

    public override void Destroy()
    {
        SoundManager.Instance.Play("explosion_water", ESoundGroup.SFX_INGAME);
        GotoAndPlay("destroy", base.Destroy);
    }
}
