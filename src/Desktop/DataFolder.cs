using Engine;

namespace Zemvora2.Desktop;

/// <summary>The folder with settings, progress and log, held by one program at a time.</summary>
sealed class DataFolder : IDisposable
{
    readonly FileStream _lock;
    readonly LogFile _log;

    DataFolder(FileStream holding, LogFile log) => (_lock, _log) = (holding, log);

    public static DataFolder Open(string path)
    {
        try
        {
            Directory.CreateDirectory(path);
            var held = Hold(Path.Combine(path, "in-use"));
            LogFile? log = null;
            try
            {
                // A full disk shows here, and not when there is progress to save.
                held.Write(new byte[4096]);
                held.Flush(flushToDisk: true);
                log = new(Path.Combine(path, "log.txt")); // first, so that it hears what is wrong with the rest
                Device.UseFolder(path);
                return new(held, log);
            }
            catch
            {
                log?.Dispose();
                held.Dispose();
                throw;
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new StartProblem(
                $"The data folder {path} can't be used: {error.Message} Another one can be named with --data DIR."
            );
        }
    }

    static FileStream Hold(string path)
    {
        try
        {
            return new(path, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0);
        }
        catch (IOException) when (File.Exists(path))
        {
            throw new StartProblem(
                $"The game is already running on the data folder {Path.GetDirectoryName(path)}. Close it first, or name another folder with --data DIR."
            );
        }
    }

    public void Dispose()
    {
        _log.Dispose();
        _lock.Dispose();
    }
}
