/*
 * Static calls go to one shared console, which is created on first use. Describing gathers a tab
 * in _writing, and End moves it to _tabs; the screen changes only when ResetUI rebuilds the
 * toggles from that list. Opening a tab replaces the input rows and buttons, and _inputs then
 * knows the fields of that tab alone. A pressed button clears the log and runs its action, which
 * can read the inputs and write to the log through the static methods.
 */
using Zemvora2;

namespace Corvialta;

/// <summary>
/// A console for trying services by hand: tabs of inputs and buttons above a log. Describe each tab with
/// <c>Begin(id).SetDataParam(…).SetDataAction(…).End()</c>, then call <see cref="UpdateUI"/>. It stays through all scenes.
/// </summary>
public sealed partial class ApiTestEditor : KzmUI
{
    static readonly Color _restColor = Color.Parse("#000000"),
        _pressedColor = Color.Parse("#00A000");

    static ApiTestEditor? s_instance;

    readonly List<TabData> _tabs = [];
    readonly Dictionary<string, InputField> _inputs = [];
    /// <summary>
    /// The tab between Begin and End, null outside of them.
    /// </summary>
    TabData? _writing;

    /// <summary>
    /// A static constructor runs once, so the handler is added once. After a reset the next use
    /// builds a new console instead of reaching for the old one.
    /// </summary>
    static ApiTestEditor() => App.Resetting += static () => s_instance = null;

    static ApiTestEditor Instance => s_instance ??= Create();

    public static ApiTestEditor Begin(string? tabId) => Instance.DataBegin(tabId);

    public static void UpdateUI() => Instance.ResetUI();

    public static void Log(string text) => Instance.SetLog(text);

    /// <summary>Empty when the open tab has no such input.</summary>
    public static string GetInputText(string key) => Instance._inputs.GetValueOrDefault(key)?.Text ?? "";

    static ApiTestEditor Create()
    {
        var console = Layout.Create<ApiTestEditor>();
        console.Object.Name = "Canvas";
        SceneManager.Keep(console.Object);
        return console;
    }

    // --- describing tabs -----------------------------------------------------

    public ApiTestEditor DataBegin(string? id)
    {
        // A refused Begin still returns the console, so the chain goes on. If a tab is still being
        // written, later calls add to that one. If the id is taken, nothing is being written, and
        // later calls log an error and add nothing.
        if (_writing is not null)
            Engine.Log.Error($"[TestEditor][TabDataBegin][id: {_writing.Id}] tab data to write is already began.");
        else if (_tabs.Exists(tab => tab.Id == id))
            Engine.Log.Error($"[TestEditor][TabDataBegin][id: {id}] tab data already exists.");
        else
            _writing = new(id);
        return this;
    }

    public ApiTestEditor SetDataParam(string? key, string value, string description)
    {
        if (_writing is null)
            Engine.Log.Error("[TestEditor][SetParam] tab data is null. need to begin.");
        _writing?.SetParam(key, value, description);
        return this;
    }

    public ApiTestEditor SetDataAction(string? key, Action? action)
    {
        if (_writing is null)
            Engine.Log.Error("[TestEditor][SetAction] tab data is null. need to begin.");
        _writing?.SetAction(key, action);
        return this;
    }

    /// <summary>
    /// Without a tab being written this changes nothing, so it may also close a chain whose Begin
    /// was refused.
    /// </summary>
    public ApiTestEditor End()
    {
        if (_writing is not null)
            _tabs.Add(_writing);
        _writing = null;
        return this;
    }

    // --- the screen ----------------------------------------------------------

    /// <summary>Shows the finished tabs, none of them open.</summary>
    public void ResetUI()
    {
        // The rows and buttons belong to the tab that was open, and no tab is open after this.
        // Making the empty set of buttons clears the log as well.
        CreateInputs([]);
        CreateButtons([]);
        Empty(OBJ_tabs, SR_tabs);
        foreach (var tab in _tabs)
        {
            var toggle = Layout.Copy<TabView>(CLS_tab.OBJ_self, OBJ_tabs).TOG_tab;
            Caption(toggle, tab.Id);
            // This runs for switching off too, which only restores the colour; the content is
            // replaced when a tab is switched on.
            toggle.Changed += isOn =>
            {
                Light(toggle, isOn);
                if (isOn)
                    OnClickTab(tab.Id);
            };
        }
    }

    /// <summary>
    /// An unknown id leaves the present content as it is.
    /// </summary>
    public void OnClickTab(string id)
    {
        if (_tabs.Find(tab => tab.Id == id) is not { } opened)
            return;
        CreateInputs(opened.Params);
        CreateButtons(opened.Actions);
    }

    public void SetLog(string text) => TXT_output.Text += "\n" + text;

    public void ClearLog() => TXT_output.Text = "";

    void CreateInputs(IEnumerable<ParamData> parameters)
    {
        // Forgotten together with the rows, so that GetInputText can't return a field of the tab
        // shown before. Each opening starts again from the described values, and typed text is
        // lost.
        _inputs.Clear();
        Empty(OBJ_inputs, SR_inputs);
        foreach (var param in parameters)
        {
            var row = Layout.Copy<InputView>(CLS_input.OBJ_self, OBJ_inputs);
            row.OBJ_self.Name = row.TXT_label.Text = param.Id;
            row.INP_value.Text = param.Param;
            row.INP_value.Placeholder = param.Description;
            _inputs[param.Id] = row.INP_value;
        }
    }

    void CreateButtons(IEnumerable<ActionData> actions)
    {
        Empty(OBJ_buttons, SR_buttons);
        ClearLog();
        foreach (var action in actions)
        {
            var button = Layout.Copy<ActionView>(CLS_action.OBJ_self, OBJ_buttons).BTN_action;
            Caption(button, action.Id);
            button.Pushed += isDown => Light(button, isDown);
            button.Clicked += () => Invoke(action);
        }
    }

    void Invoke(ActionData action)
    {
        // Cleared before the action runs, so the log shows what this press wrote, and whatever
        // arrives later from callbacks.
        ClearLog();
        SR_output.Location = 0;
        // An exception from the action ends here as a logged error and doesn't reach the button's
        // event. One thrown later, in a callback, isn't covered.
        try
        {
            action.Action();
        }
        catch (Exception error)
        {
            Engine.Log.Error($"[TestEditor][{action.Id}] {error}");
        }
    }

    static void Empty(SceneObject list, ScrollView scroll)
    {
        // The loop goes over a copy, since destroying a child may change the list it is in.
        foreach (var child in list.Children.ToArray())
            child.Destroy();
        scroll.Location = 0;
    }

    /// <summary>
    /// The object's name and the visible text are both set to the same string.
    /// </summary>
    static void Caption(Pressable control, string text) => control.Object.Name = control.Get<Label>()!.Text = text;

    static void Light(Pressable control, bool isLit) =>
        control.Get<Image>()!.Color = isLit ? _pressedColor : _restColor;
}
