/*
 * Holds what one console tab consists of: an id, and its inputs and buttons in the order they were
 * added. The console fills it while a tab is described and reads the lists when the tab is opened.
 * Unusable entries are logged as errors and left out instead of throwing, so a chain of describing
 * calls runs on to its end.
 */
namespace Corvialta;

// What a tab is made of.
public sealed partial class ApiTestEditor
{
    /// <summary>How the console's lists scroll: the tabs sideways, all others up and down.</summary>
    public enum EScrollType
    {
        VERTICAL,
        HORIZONTAL,
    }

    /// <summary>Param is the input's first text, Description its placeholder.</summary>
    public sealed record ParamData(string Id, string Param, string Description);

    public sealed record ActionData(string Id, Action Action);

    public sealed class TabData
    {
        readonly List<ParamData> _params = [];
        readonly List<ActionData> _actions = [];

        /// <summary>
        /// A null id becomes empty text, so Id is never null. Such a tab still exists, but refuses
        /// all inputs and actions.
        /// </summary>
        public TabData(string? id)
        {
            Id = id ?? "";
            if (Id == "")
                Refuse("Creation", "id is null.");
        }

        public string Id { get; }
        public IReadOnlyList<ParamData> Params => _params;
        public IReadOnlyList<ActionData> Actions => _actions;

        /// <summary>
        /// The first entry with a key wins: setting "a" twice keeps the first value and logs the
        /// second. Keys must differ because the console finds an input by its key.
        /// </summary>
        public void SetParam(string? key, string value, string description)
        {
            if (Id == "")
                Refuse("SetParam", "id is null.");
            else if (string.IsNullOrEmpty(key))
                Refuse("SetParam", "key is null.");
            else if (_params.Exists(param => param.Id == key))
                Refuse("SetParam", "key is already exist.");
            else
                _params.Add(new(key, value, description));
        }

        /// <summary>
        /// Keys are compared with those of other actions alone, so an input and a button may share
        /// one.
        /// </summary>
        public void SetAction(string? key, Action? action)
        {
            if (Id == "")
                Refuse("SetAction", "id is null.");
            else if (string.IsNullOrEmpty(key))
                Refuse("SetAction", "key is null.");
            else if (action is null)
                Refuse("SetAction", "action is null.");
            else if (_actions.Exists(other => other.Id == key))
                Refuse("SetAction", "key is already exist.");
            else
                _actions.Add(new(key, action));
        }

        public void Clear()
        {
            _params.Clear();
            _actions.Clear();
        }

        void Refuse(string step, string reason) => Engine.Log.Error($"[TabData][{step}][id: {Id}] {reason}");
    }
}
