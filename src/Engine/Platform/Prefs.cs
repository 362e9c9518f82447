namespace Engine;

/// <summary>Small values by key that survive a restart. Kept in one readable file.</summary>
public static class Prefs
{
    static JsonNode _values = JsonNode.Object();
    static string _path = "";
    static bool _changed;

    public static bool Has(string key) => _values.Has(key);
    public static int GetInt(string key, int missing = 0) => _values.TryGet(key, out var value) ? value.AsInt : missing;
    public static float GetFloat(string key, float missing = 0) => _values.TryGet(key, out var value) ? value.AsFloat : missing;
    public static string GetText(string key, string missing = "") => _values.TryGet(key, out var value) ? value.Value : missing;
    public static void SetInt(string key, int value) => Set(key, value);
    public static void SetFloat(string key, float value) => Set(key, JsonNode.Number(value));
    public static void SetText(string key, string value) => Set(key, value);
    public static void Delete(string key) { _changed |= _values.Has(key); _values.Remove(key); }
    public static void DeleteAll() { _values = JsonNode.Object(); _changed = true; }

    static void Set(string key, JsonNode value)
    {
        if (_values.TryGet(key, out var old) && old.Kind == value.Kind && old.Value == value.Value) return;
        _values[key] = value;
        _changed = true;
    }

    /// <summary>Writes what has changed; called at the end of a frame with changes and when the program ends.</summary>
    public static void Save()
    {
        if (!_changed || _path.Length == 0) return;
        _changed = false;
        try { SafeFile.Write(_path, _values.ToString()); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Exception(error, "The preferences could not be saved"); }
    }

    internal static void Load(string path)
    {
        (_path, _values, _changed) = (path, JsonNode.Object(), false);
        if (!File.Exists(path)) return;
        try
        {
            var values = JsonNode.Parse(File.ReadAllText(path));
            if (!values.IsObject) throw new FormatException("It is no JSON object");
            _values = values;
        }
        catch (Exception error) when (error is FormatException or IOException)
        {
            var kept = path + ".damaged";
            File.Move(path, kept, overwrite: true);
            Log.Warning($"The preferences in {path} can't be read and start afresh; the old file is kept as {kept}. {error.Message}");
        }
    }
}
