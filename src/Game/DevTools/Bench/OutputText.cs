namespace Zemvora2.DevTools;

/// <summary>The text into which a test bench writes its answers.</summary>
[Control("OutputText", With = "Text")]
public sealed class OutputText : Behaviour
{
    public Label text => Get<Label>()!;

    public void Clear() => text.Text = "";
}
