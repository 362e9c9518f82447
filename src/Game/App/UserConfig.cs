using KZMFramework;
using ServerStatics;

namespace Zemvora2;

/// <summary>The settings of this device: sounds, pushes, agreements. Every change is on the disk at once.</summary>
public sealed class UserConfig
{
    /// <summary>The language lies in the preferences, so that no other player and no damage to this file changes it: <see cref="LocaleUrl.Language"/>.</summary>
    public const string KEY_LANGUAGE = "LANGUAGE";

    public const string KEY_USER_ID = "USER_ID",
        KEY_BGM = "BGM",
        KEY_SFX = "SFX",
        KEY_PUSH_ALRAM = "PUSH_ALRAM",
        KEY_PUSH_TOKEN = "PUSH_TOKEN",
        DEVICE_PERMISSION_AGREEMENT_KEY = "DevicePermissionAgreementKey",
        POLICY_AGREEMENT_KEY = "PolicyAgreementKey";

    FileMap? _cachedConfigSet;

    public static UserConfig Instance => SingletonController.Get<UserConfig>();

    static string FilePath => $"{PathManager.localSavePath}/{"UserConfigSet".MD5()}.dat";
    static string CopyPath => FilePath + ".copy";

    /// <summary>Reads the settings anew. The copy stands in for a missing or damaged file, and without it they are the usual ones. Before it nothing is read or written.</summary>
    public void Init()
    {
        if (_cachedConfigSet is not null && !File.Exists(FilePath))
            return;
        var stored = Load(FilePath) ?? Load(CopyPath);
        _cachedConfigSet = stored ?? new();
        if (stored is null)
            Reset();
        ChooseLanguage();
    }

    static FileMap? Load(string path) => FileIOExtension.LoadFromFile<FileMap>(path, Keys.UserConfig);

    void ChooseLanguage()
    {
        if (StartOptions.Current.Language is { Length: > 0 } chosen)
            LocaleUrl.Language = chosen;
        // Once the language lay in this file, and whoever had chosen none had Korean.
        else if (!Prefs.Has(KEY_LANGUAGE) && GetKey<string>(KEY_LANGUAGE) == LocaleCode.EN)
            LocaleUrl.Language = LocaleCode.EN;
    }

    /// <summary>Another player on this device has agreed already, and finds it as loud as it was.</summary>
    public void Validate()
    {
        if (RequireMap() is { } map && map.Get<string>(KEY_USER_ID) != ServerModel.Instance.user_id)
            Change(BeginPlayer);
    }

    public void Reset() =>
        Change(static map =>
        {
            BeginPlayer(map);
            map.Set(KEY_BGM, true);
            map.Set(KEY_SFX, true);
        });

    static void BeginPlayer(FileMap map)
    {
        if (ServerModel.Instance.user_id is { } player && !player.IsNullOrEmpty())
            map.Set(KEY_USER_ID, player);
        map.Set(KEY_PUSH_ALRAM, true);
        map.Set(KEY_PUSH_TOKEN, "");
    }

    /// <summary>A key belongs to the type that it was set with; any other type finds nothing.</summary>
    public T? GetKey<T>(string key) => RequireMap() is { } map ? map.Get<T>(key) : default;

    public bool HasKey<T>(string key) => RequireMap()?.Has<T>(key) ?? false;

    public void SetKey<T>(string key, T value)
        where T : notnull => Change(map => map.Set(key, value));

    /// <summary>The terms and the permissions are shown again at the next start.</summary>
    public void ClearUserAgreement()
    {
        SetKey(DEVICE_PERMISSION_AGREEMENT_KEY, 0);
        SetKey(POLICY_AGREEMENT_KEY, 0);
    }

    public void Clear() => Change(_ => _cachedConfigSet = new());

    public void SaveCachedSetFile()
    {
        if (RequireMap() is not { } map)
            return;
        FileIOExtension.SaveAsFile(map, FilePath, Keys.UserConfig);
        FileWork.Try(static () => SafeFile.Write(CopyPath, File.ReadAllBytes(FilePath), flushes: false));
    }

    void Change(Action<FileMap> change)
    {
        if (RequireMap() is not { } map)
            return;
        change(map);
        SaveCachedSetFile();
    }

    FileMap? RequireMap()
    {
        if (_cachedConfigSet is null)
            KzmDebug.LogError("Not initialized!");
        return _cachedConfigSet;
    }
}
