/*
 * Loads archives and their assets in three styles that share one path: the direct calls run under
 * Try, the task versions wait briefly in Later and then make the direct call, and the callback
 * versions await the task version through Report. A null result therefore means failure in all
 * three.
 */
namespace KZMFramework;

/// <summary>Opens archives and takes assets from them. It keeps and closes nothing; a failure is told on the console and gives none.</summary>
public static class AssetBundleController
{
    static readonly TimeSpan _pause = TimeSpan.FromMilliseconds(33);

    public static Archive? GetAssetBundle(string path) => Try(() => new Archive(path));

    public static Task<Archive?> GetAssetBundleAsync(string path) => Later(() => GetAssetBundle(path));

    public static Task GetAssetBundleAsync(Action<Archive?>? callback, string path) =>
        Report(callback, () => GetAssetBundleAsync(path));

    public static object? GetObject(Archive archive, Type type, string name) => Try(() => archive.Load(type, name));

    public static Task<object?> GetObjectAsync(Archive archive, Type type, string name) =>
        Later(() => GetObject(archive, type, name));

    public static Task GetObjectAsync(Action<object?>? callback, Archive archive, Type type, string name) =>
        Report(callback, () => GetObjectAsync(archive, type, name));

    /// <summary>
    /// An asset that loads but is no T also comes back as null, and then nothing is written to the
    /// console.
    /// </summary>
    public static T? GetObject<T>(Archive archive, string name)
        where T : class => GetObject(archive, typeof(T), name) as T;

    public static Task<T?> GetObjectAsync<T>(Archive archive, string name)
        where T : class => Later(() => GetObject<T>(archive, name));

    public static Task GetObjectAsync<T>(Action<T?>? callback, Archive archive, string name)
        where T : class => Report(callback, () => GetObjectAsync<T>(archive, name));

    /// <summary>
    /// Only the wait is asynchronous: load runs in one go on whichever thread resumes after the
    /// delay, which is measured by Time.Clock.
    /// </summary>
    static async Task<T> Later<T>(Func<T> load)
    {
        await Task.Delay(_pause, Time.Clock);
        return load();
    }

    static async Task Report<T>(Action<T>? callback, Func<Task<T>> load)
    {
        // Without a callback nothing is loaded at all. An exception thrown by the callback is
        // outside Try and ends up in the returned task.
        if (callback is not null)
            callback(await load());
    }

    static T? Try<T>(Func<T?> load)
        where T : class
    {
        try
        {
            return load();
        }
        catch (Exception error)
        {
            Console.WriteLine(error);
            return null;
        }
    }
}
