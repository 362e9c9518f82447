namespace Corvialta;

/// <summary>Takes the presses on an advert that the native side draws, so that none reaches the game below it.</summary>
public sealed class NativeAdClickHandler : Behaviour
{
    protected override void OnCreate() => Object.Touch();
}
