namespace Zemvora2;

/// <summary>Rings of belts do as rings of water do.</summary>
public sealed class ConveyorBeltCircularHandler : InGame.Handlers.Boards.WaterwayHandler
{
    protected override void PlayMoveSound() => SoundManager.Instance.Play("moving_conveyor", "ingame");
}
