using KZMFramework;

namespace Zemvora2;

/// <summary>The settings of this device: sounds, language, agreements. Every change is on the disk at once.</summary>
public sealed class UserConfig
{
    public const string KEY_USER_ID = "USER_ID",
        KEY_BGM = "BGM",
        KEY_SFX = "SFX",
        KEY_PUSH_ALRAM = "PUSH_ALRAM",
        KEY_PUSH_TOKEN = "PUSH_TOKEN",
        KEY_LANGUAGE = "LANGUAGE",
        DEVICE_PERMISSION_AGREEMENT_KEY = "DevicePermissionAgreementKey",
        POLICY_AGREEMENT_KEY = "PolicyAgreementKey";

    FileMap? _cachedConfigSet;

    public static UserConfig Instance => SingletonController.Get<UserConfig>();

    FileMap Map => _cachedConfigSet ?? Load();

    static string FilePath => $"{PathManager.localSavePath}/{"UserConfigSet".MD5()}.dat";

    /// <summary>Reads the settings anew; a missing or damaged file gives the usual ones.</summary>
    public void Init()
    {
        if (_cachedConfigSet is null || File.Exists(FilePath))
            Load();
    }

    /// <summary>Another player on this device starts with settings of their own, but has agreed already.</summary>
    public void Validate()
    {
        if (GetKey<string>(KEY_USER_ID) != ServerModel.Instance.user_id)
            Reset();
    }

    public void Reset()
    {
        if (ServerModel.Instance.user_id is { } player && !player.IsNullOrEmpty())
            Map.Set(KEY_USER_ID, player);
        Map.Set(KEY_BGM, true);
        Map.Set(KEY_SFX, true);
        Map.Set(KEY_PUSH_ALRAM, true);
        Map.Set(KEY_PUSH_TOKEN, "");
        Map.Set(KEY_LANGUAGE, StartOptions.Current.Language);
        SaveCachedSetFile();
    }

    /// <summary>A key belongs to the type that it was set with; any other type finds nothing.</summary>
    public T? GetKey<T>(string key) => Map.Get<T>(key);

    public bool HasKey<T>(string key) => Map.Has<T>(key);

    public void SetKey<T>(string key, T value)
        where T : notnull
    {
        Map.Set(key, value);
        SaveCachedSetFile();
    }

    /// <summary>The terms and the permissions are shown again at the next start.</summary>
    public void ClearUserAgreement()
    {
        SetKey(DEVICE_PERMISSION_AGREEMENT_KEY, 0);
        SetKey(POLICY_AGREEMENT_KEY, 0);
    }

    public void Clear()
    {
        _cachedConfigSet = new();
        SaveCachedSetFile();
    }

    public void SaveCachedSetFile() => FileIOExtension.SaveAsFile(Map, FilePath, Keys.UserConfig);

    FileMap Load()
    {
        _cachedConfigSet = FileIOExtension.LoadFromFile<FileMap>(FilePath, Keys.UserConfig);
        if (_cachedConfigSet is null)
        {
            _cachedConfigSet = new();
            Reset();
        }
        else if (StartOptions.Current.Language.Length > 0)
            SetKey(KEY_LANGUAGE, StartOptions.Current.Language);
        return _cachedConfigSet;
    }
}
