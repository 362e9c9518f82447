namespace Engine;

/// <summary>Small values by key that survive a restart. Kept in one readable file.</summary>
public static class Prefs
{
    const double SecondsBetweenTries = 10,
        SecondsBetweenCounterSaves = 5;

    /// <summary>Counts that are newer than the stored ones.</summary>
    static readonly Dictionary<string, int> _counters = [];

    static JsonNode _stored = JsonNode.Object();
    static string _path = "";
    static bool _changed,
        _areCountersDue;
    static double _nextTry,
        _lastSave;

    /// <summary>A worker's save of the counters: on its way, or the last one.</summary>
    static Task _counterSave = Task.CompletedTask;

    static string CopyPath => _path + ".copy";

    static JsonNode Values
    {
        get
        {
            foreach (var (key, count) in _counters)
                _stored[key] = count;
            _counters.Clear();
            return _stored;
        }
    }

    public static bool Has(string key) => Values.Has(key);

    public static bool HasAny(string prefix) => KeysOf(prefix).Count > 0;

    /// <summary>Those that begin so.</summary>
    public static List<string> KeysOf(string prefix) =>
        [.. Values.Keys.Where(key => key.StartsWith(prefix, StringComparison.Ordinal))];

    public static int GetInt(string key, int missing = 0) => Values.TryGet(key, out var value) ? value.AsInt : missing;

    public static float GetFloat(string key, float missing = 0) =>
        Values.TryGet(key, out var value) ? value.AsFloat : missing;

    public static string GetText(string key, string missing = "") =>
        Values.TryGet(key, out var value) ? value.Value : missing;

    public static void SetInt(string key, int value) => Set(key, value);

    /// <summary>For a number that changes all the time: the disk gets it only every few seconds, with other changes, and at the end.</summary>
    public static void SetCounter(string key, int value)
    {
        _counters[key] = value;
        _areCountersDue |= Time.Unscaled >= _lastSave + SecondsBetweenCounterSaves;
    }

    public static void SetFloat(string key, float value) => Set(key, JsonNode.Number(value));

    public static void SetText(string key, string value) => Set(key, value);

    /// <summary>Gives all keys that begin one way another beginning, in place of any that are there.</summary>
    public static void Rename(string oldPrefix, string newPrefix)
    {
        foreach (var key in KeysOf(oldPrefix))
        {
            var value = Values[key];
            Delete(key);
            Set(newPrefix + key[oldPrefix.Length..], value);
        }
    }

    public static void Delete(string key)
    {
        _changed |= Values.Has(key);
        Values.Remove(key);
    }

    static void Set(string key, JsonNode value)
    {
        if (Values.TryGet(key, out var old) && old.Kind == value.Kind && old.Value == value.Value)
            return;
        Values[key] = value;
        _changed = true;
    }

    /// <summary>
    /// Writes what has changed; called at the end of a frame and when the program ends. What a full disk refuses is tried again a little later.
    /// Counters come due in the middle of play, which a slow disk would hold up: where only they have changed, a worker writes.
    /// </summary>
    public static void Save()
    {
        if (_path.Length == 0 || (Time.Unscaled < _nextTry && !App.IsQuitting))
            return;
        if (_changed || App.IsQuitting || (_areCountersDue && App.IsHeadless))
        {
            _counterSave.Wait(); // its values are older, and must not land on top of these
            _changed = !TryWrite(Values.ToString());
            _nextTry = _changed ? Time.Unscaled + SecondsBetweenTries : 0;
        }
        else if (_areCountersDue && _counterSave.IsCompleted)
            _counterSave = WriteOnWorker(Values.ToString());
        else
            return;
        (_areCountersDue, _lastSave) = (false, Time.Unscaled);
    }

    /// <summary>What fails here is tried again with a later count. A method of its own, since a frame without a save may not allocate.</summary>
    static Task WriteOnWorker(string text) => Task.Run(() => TryWrite(text));

    static bool TryWrite(string text)
    {
        try
        {
            SafeFile.Write(_path, text);
            WriteCopy(text);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, "The preferences could not be saved");
            return false;
        }
    }

    /// <summary>The preferences say who the player is, so whatever happens to the file, its copy takes the place.</summary>
    internal static void Load(string path)
    {
        _counterSave.Wait(); // it belongs to the old path
        _counters.Clear();
        (_path, _stored, _changed, _areCountersDue, _nextTry) = (path, JsonNode.Object(), false, false, 0);
        if (TryRead(path))
        {
            WriteCopy(_stored.ToString());
            return;
        }
        _changed = TryRead(CopyPath);
        if (_changed)
            Log.Warning("The copy takes the place of the missing or damaged preferences");
    }

    static void WriteCopy(string text)
    {
        try
        {
            SafeFile.Write(CopyPath, text, flushes: false);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, "The preferences could not be copied");
        }
    }

    /// <summary>What can't be read is set aside.</summary>
    static bool TryRead(string path)
    {
        if (!Path.Exists(path))
            return false;
        try
        {
            var values = JsonNode.Parse(File.ReadAllText(path));
            if (!values.IsObject)
                throw new FormatException("It is no JSON object");
            _stored = values;
            return true;
        }
        catch (Exception error) when (error is FormatException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The preferences in {path} can't be read: {error.Message}");
            SafeFile.SetAside(path);
            return false;
        }
    }
}
