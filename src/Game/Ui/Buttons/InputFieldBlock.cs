namespace Zemvora2;

/// <summary>A field to write in, for screens that are put together in code.</summary>
[Control("InputFieldBlock", With = "Image Text Input")]
public sealed class InputFieldBlock : Behaviour
{
    InputField Field => GetInChildren<InputField>()!;

    public string text
    {
        get => Field.Text;
        set => Field.Text = value;
    }

    public string placeText
    {
        get => Field.Placeholder;
        set => Field.Placeholder = value;
    }
}
