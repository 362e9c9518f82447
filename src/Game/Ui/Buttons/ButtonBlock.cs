namespace Zemvora2;

/// <summary>A button with a label, for screens that are put together in code.</summary>
[Control("ButtonBlock", With = "Image Button Text")]
public class ButtonBlock : Behaviour
{
    public Label textUI => GetInChildren<Label>()!;

    public string text
    {
        get => textUI.Text;
        set => textUI.Text = value;
    }

    public void AddListener(Action callback) => Get<Button>()!.Clicked += callback;
}
