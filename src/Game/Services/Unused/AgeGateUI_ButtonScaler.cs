using Zemvora2;

namespace KzmAgeGate.Core;

/// <summary>Grows softly while a finger is on the button, which may also be one below it.</summary>
public sealed class AgeGateUI_ButtonScaler : ButtonScaler
{
    public AgeGateUI_ButtonScaler() => useScaleAnim = true;

    protected override Pressable? FindButton() => GetInChildren<Pressable>();
}
