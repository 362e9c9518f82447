using KZMFramework;

namespace KzmSoundManager;

// The options file, and the switches of the groups that it keeps.
public abstract partial class KzmSoundManager
{
    const string MutePrefix = "[mute]";

    /// <summary>Silent now, whether or not that is stored.</summary>
    protected readonly HashSet<string> _mutedGroups = [];
    JsonNode _optionData = JsonNode.Object();

    public abstract string optionDataPath { get; }

    /// <summary>The stored switch: a group that has it plays nothing.</summary>
    public bool GetGroupMute(string groupId) => GetOptionData(MutePrefix + groupId, false);

    public void SetGroupMute(string groupId, bool mute, bool localCached)
    {
        if (mute)
            _mutedGroups.Add(groupId);
        else
            _mutedGroups.Remove(groupId);
        if (localCached)
            SetOptionData(MutePrefix + groupId, mute);
    }

    public void LoadOptionData()
    {
        _optionData = JsonNode.Object();
        if (!File.Exists(optionDataPath) || !FileHelper.TryReadAllBytes(optionDataPath, out var bytes))
            return;
        if (JsonBinary.TryRead(bytes, out var options) && options.IsObject)
            _optionData = options;
        else
            Log.Warning($"{optionDataPath} can't be read; all sounds are on");
    }

    /// <summary>Options are ints, floats, texts and bools.</summary>
    public T GetOptionData<T>(string key, T missing)
    {
        if (!_optionData.TryGet(key, out var node))
            return missing;
        return Type.GetTypeCode(typeof(T)) switch
        {
            TypeCode.Int32 => (T)(object)node.AsInt,
            TypeCode.Single => (T)(object)node.AsFloat,
            TypeCode.String => (T)(object)node.Value,
            TypeCode.Boolean => (T)(object)node.AsBool,
            _ => missing,
        };
    }

    /// <summary>False when the file could not be written; the value then goes there with the next change.</summary>
    public bool SetOptionData<T>(string key, T value)
    {
        if (value is int or float or string or bool)
            _optionData[key] = Convert.ToString(value);
        var bytes = JsonBinary.Write(_optionData);
        return IsStored(bytes) || FileHelper.WriteAllBytes(optionDataPath, bytes);
    }

    /// <summary>Each start sets all switches to what they are: writing that again would make it wait for the disk each time.</summary>
    bool IsStored(byte[] bytes) =>
        File.Exists(optionDataPath)
        && FileHelper.TryReadAllBytes(optionDataPath, out var stored)
        && stored.SequenceEqual(bytes);
}
