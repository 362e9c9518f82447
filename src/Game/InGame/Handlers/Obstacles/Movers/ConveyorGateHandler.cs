namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Moves everything on belts, which warps can lead over a gap.</summary>
public sealed class ConveyorGateHandler : WaterwayGateHandler
{
    protected override void PlayMoveSound() => Play("moving_conveyor");
}
