using KZMFramework;

namespace Zemvora2;

/// <summary>Gives the framework's services the values of this game. The title does so once, and so do scenes that start without it.</summary>
public static class FrameworkSetup
{
    const int PicturesInMemory = 50,
        PicturesOnDisk = 300,
        PicturesAtOnce = 10;

    static readonly TimeSpan _pictureLife = TimeSpan.FromDays(7),
        _pictureRetry = TimeSpan.FromMinutes(100);

    public static void InitStorageKey() => AES.Initalize(Keys.PackageIdentifier);

    public static void InitImageLoader()
    {
        var systems = Statics.Instance.systems;
        var isLowOnMemory = systems.Get("image_loader_caching_device", "").Split('|').Contains(Device.Model);
        UrlImageLoader.Instance.Init(
            Device.CacheFolder,
            _pictureLife.TotalMilliseconds,
            (float)_pictureRetry.TotalMilliseconds,
            isLowOnMemory ? systems.Get("image_loader_caching_capacity", PicturesInMemory) : PicturesInMemory,
            PicturesOnDisk,
            PicturesAtOnce
        );
    }

    /// <summary>The sounds that ship with the program.</summary>
    public static void InitSounds()
    {
        var sounds = SoundManager.Instance;
        sounds.Initialize(SoundManager.CHANNEL_COUNT);
        sounds.LoadTable(BuiltContent.Shipped("local_sound"), "LocalSoundData");
        sounds.LoadGroupAudioSources(ESoundGroup.SFX_UI);
    }
}
