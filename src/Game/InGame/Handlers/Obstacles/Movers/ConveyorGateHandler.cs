namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>The same on belts, which warps can lead over a gap.</summary>
public sealed class ConveyorGateHandler : WaterwayGateHandler
{
    protected override void PlayMoveSound() => SoundManager.Instance.Play("moving_conveyor", "ingame");
}
