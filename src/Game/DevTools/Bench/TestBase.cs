/*
 * Builds a test bench at run time out of templates. CreateGroup records a group and places its
 * button; pressing that button runs OnClickGroupButton, which removes the widgets of the group
 * shown before and lays out those of the new one. The actions behind the buttons read their inputs
 * by position through GetParamAsString and GetParamAsInt, and answer with WriteOutputText.
 * _inputFields and _buttons hold only what shows now, so an index means a line of the chosen
 * group.
 */
namespace Zemvora2.DevTools;

/// <summary>The frame of a test bench: a row of groups, the inputs and buttons of the chosen one, and an output. Escape quits.</summary>
public abstract class TestBase : KzmUI
{
    /// <summary>
    /// Describes a group without making widgets. Both Add methods return the group itself, so calls
    /// can be chained. The order of the AddInputField calls gives the index by which an action
    /// later reads a field.
    /// </summary>
    public sealed class GroupInfo(string name)
    {
        public string Name => name;
        public List<string> InputFields { get; } = [];
        /// <summary>
        /// Ordered, because the place in the dictionary becomes the line on screen. The label is
        /// the key, so a second button with the same label in one group throws.
        /// </summary>
        public OrderedDictionary<string, Action> Buttons { get; } = [];

        public GroupInfo AddInputField(string label)
        {
            InputFields.Add(label);
            return this;
        }

        public GroupInfo AddButton(string label, Action action)
        {
            Buttons.Add(label, action);
            return this;
        }
    }

    const float GroupWidth = 300,
        LineHeight = 100;

    // Filled from the bench's layout.
    protected ButtonBlock _buttonTemplate = null!;
    protected GroupButtonBlock _groupButtonTemplate = null!;
    protected InputFieldBlock _inputFieldTemplate = null!;
    protected ScrollView SR_groups = null!,
        SR_inputFields = null!,
        SR_buttons = null!;
    protected OutputText _output = null!;

    readonly List<InputFieldBlock> _inputFields = [];
    readonly List<ButtonBlock> _buttons = [];
    readonly Dictionary<string, GroupInfo> _groups = [];

    public void CreateGroup(GroupInfo group)
    {
        // The group isn't counted yet, so the first button is moved by 0, the second by 300 and
        // the third by 600.
        var button = Place(_groupButtonTemplate, SR_groups, new(GroupWidth * _groups.Count, 0), group.Name);
        // The handler gets a name and looks the group up by it, so group names must differ; Add
        // throws on a repeated one.
        button.OnClickButtonDelegate = OnClickGroupButton;
        button.text = group.Name;
        _groups.Add(group.Name, group);
        // Now the new group counts too: three groups make a row of 900.
        Resize(SR_groups, GroupWidth * _groups.Count);
    }

    public void OnClickGroupButton(string name)
    {
        // The old widgets go first, and the output with them, so answers never stand under another
        // group's buttons.
        ClearList();
        var group = _groups[name];
        Resize(SR_inputFields, LineHeight * group.InputFields.Count);
        foreach (var (line, label) in group.InputFields.Index())
        {
            // Lines run downwards, so the offset is negative: the third field gets -200.
            var field = Place(_inputFieldTemplate, SR_inputFields, new(0, -LineHeight * line), label);
            field.placeText = label;
            _inputFields.Add(field);
        }

        Resize(SR_buttons, LineHeight * group.Buttons.Count);
        foreach (var (line, (label, action)) in group.Buttons.Index())
        {
            var button = Place(_buttonTemplate, SR_buttons, new(0, -LineHeight * line), label);
            button.text = label;
            button.AddListener(action);
            _buttons.Add(button);
        }
    }

    public void WriteOutputText(string text)
    {
        // A failure to write is logged and doesn't reach the action that wanted to report
        // something.
        try
        {
            var output = _output.text;
            // The line break comes only between texts, so the first one starts without an empty
            // line.
            output.Text = output.Text == "" ? text : $"{output.Text}\n{text}";
        }
        catch (Exception error)
        {
            Log.Info($"TestBase()->e : {error.Message}");
        }
    }

    public void ClearOutputText() => _output.Clear();

    /// <summary>What was typed into the field at that place; else its placeholder if that may serve; else the default.</summary>
    public string GetParamAsString(int index, string defaultValue = "", bool usePlaceholder = true)
    {
        // An index below zero or past the last field gives the default and doesn't throw.
        if (_inputFields.ElementAtOrDefault(index) is not { } field)
            return defaultValue;
        // With usePlaceholder off, an empty field goes straight to the default. With it on, the
        // default serves only if the placeholder is empty too.
        var value = field.text == "" && usePlaceholder ? field.placeText : field.text;
        return value == "" ? defaultValue : value;
    }

    /// <summary>Throws when the text is no whole number.</summary>
    public int GetParamAsInt(int index, int defaultValue = 0, bool usePlaceholder = true) =>
        GetParamAsString(index, "", usePlaceholder) is { Length: > 0 } text ? int.Parse(text) : defaultValue;

    /// <summary>Sample values for the fields that show, from the first on.</summary>
    protected void SetPlaceholders(params string[] values)
    {
        // Zip ends with the shorter side: surplus values are dropped, and surplus fields keep
        // their label as placeholder. Call it after a group is chosen, as before that there are no
        // fields.
        foreach (var (field, value) in _inputFields.Zip(values))
            field.placeText = value;
    }

    protected override void OnFrame()
    {
        if (Keyboard.WentDown(Key.Escape))
            App.Quit();
    }

    void ClearList()
    {
        foreach (var widget in _inputFields.Concat<Behaviour>(_buttons))
            widget.Object.Destroy();
        // The lists must be emptied along with the objects, or GetParamAsString would go on
        // reading destroyed fields and the new ones would get the wrong index.
        _inputFields.Clear();
        _buttons.Clear();
        ClearOutputText();
    }

    static T Place<T>(T template, ScrollView list, Vector2 place, string name)
        where T : Behaviour
    {
        var copy = Layout.Copy(template.Object, list.Content);
        copy.Name = name;
        // Added to the place the copy already has, so the offset counts from there and not from
        // the list's corner.
        copy.Rect!.Anchored += place;
        return copy.Get<T>()!;
    }

    static void Resize(ScrollView list, float size)
    {
        list.FitsContent = false;
        list.ContentSize = size;
        list.Location = 0;
    }
}
