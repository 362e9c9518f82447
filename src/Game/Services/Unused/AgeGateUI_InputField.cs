namespace KzmAgeGate.Core;

/// <summary>Tells that it is written into, so that a view can make room for a keyboard on the screen.</summary>
public sealed class AgeGateUI_InputField : InputField
{
    public event Action? onStartEdit
    {
        add => EditStarted += value;
        remove => EditStarted -= value;
    }
}
