namespace Zemvora2;

/// <summary>A button that shows one of several texts, and unfolds a list to choose another.</summary>
public sealed partial class Dropdown : KzmUI
{
    readonly List<Button> _rows = [];

    public IReadOnlyList<string> Options { get; private set; } = [];

    /// <summary>The place of the chosen option.</summary>
    public int Value { get; private set; }

    /// <summary>The player has chosen another option.</summary>
    public event Action<int>? Changed;

    /// <summary>The first becomes the chosen one.</summary>
    public void SetOptions(IEnumerable<string> options)
    {
        Options = [.. options];
        _rows.ForEach(static row => row.Object.Destroy());
        _rows.Clear();
        foreach (var option in Options)
        {
            var row = Layout.Copy(BTN_template.Object);
            row.SetActive(true);
            row.Get<Label>()!.Text = option;
            _rows.Add(row.Get<Button>()!);
        }
        Show(0);
    }

    public void Choose(int value)
    {
        var isNew = value != Value;
        Show(value);
        if (isNew)
            Changed?.Invoke(value);
    }

    void Show(int value)
    {
        Value = value;
        TXT_chosen.Text = Options.ElementAtOrDefault(value) ?? "";
        OBJ_list.SetActive(false);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_open)
            OBJ_list.SetActive(!OBJ_list.ActiveSelf && Options.Count > 0);
        else
            Choose(_rows.IndexOf(button));
    }
}
