using KZMFramework;

namespace Zemvora2;

/// <summary>The game's way to its archives. Each is opened once and stays open under its path; its pictures and figures are then known everywhere.</summary>
public sealed class AssetBundleManager
{
    public static AssetBundleManager Instance => SingletonController.Get<AssetBundleManager>();

    /// <summary>The archive that ships with the program: the title, the maps and all that alerts need.</summary>
    public static string LocalPopupPath => BuiltContent.Shipped("local_popup");

    /// <summary>None when the file is missing or damaged; the next call tries again.</summary>
    public Archive? GetAssetBundle(string path) => Assets.Open(path);

    /// <summary>Opening reads only the archive's index, so the task is complete at once.</summary>
    public Task<Archive?> GetAssetBundleAsync(string path) => Task.FromResult(GetAssetBundle(path));

    public bool Contains(string path) => Assets.IsOpen(path);

    public void RemoveAssetBundle(string path)
    {
        Assets.Close(path);
        IGResourceManager.Forget();
    }

    /// <summary>What was loaded from an archive always goes with it.</summary>
    public void UnloadAllAssetBundles(bool unloadAllObjects = true)
    {
        Assets.CloseAll();
        IGResourceManager.Forget();
    }

    public T? LoadResource<T>(string archivePath, string address)
        where T : class => GetAssetBundle(archivePath)?.Load<T>(address);

    public T? LoadResource<T>(string archivePath, string folder, string fileName, string extension)
        where T : class => LoadResource<T>(archivePath, ConvertToPath(folder, fileName, extension));

    /// <summary>The task fails when the archive can't be opened.</summary>
    public async Task<T?> LoadResourceAsync<T>(string archivePath, string address)
        where T : class
    {
        var archive =
            await GetAssetBundleAsync(archivePath)
            ?? throw new IOException($"The archive {archivePath} can't be opened");
        return await AssetBundleController.GetObjectAsync<T>(archive, address);
    }

    public Task<T?> LoadResourceAsync<T>(string archivePath, string folder, string fileName, string extension)
        where T : class => LoadResourceAsync<T>(archivePath, ConvertToPath(folder, fileName, extension));

    /// <summary>An asset's address is its bare name.</summary>
    public static string ConvertToPath(string folder, string fileName, string extension) => fileName;
}
