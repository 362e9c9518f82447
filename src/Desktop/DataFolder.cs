using Engine;

namespace Zemvora2.Desktop;

/// <summary>The folder with settings, progress and log, held by one program at a time.</summary>
sealed class DataFolder : IDisposable
{
    /// <summary>Settings, progress and its copy grow by less.</summary>
    const int BytesOfASession = 1 << 20;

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
                CheckRoom(held);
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
                FileError.IsDiskFull(error)
                    ? $"The disk with the data folder {path} is full. Make room on it, or name a folder on another disk with --data DIR."
                    : $"The data folder {path} can't be used: {error.Message} Another one can be named with --data DIR."
            );
        }
    }

    static FileStream Hold(string path)
    {
        try
        {
            return Create(path);
        }
        catch (UnauthorizedAccessException) when (Path.Exists(path))
        {
            SafeFile.SetAside(path); // a folder, or a file that only another user may write
            return Create(path);
        }
        catch (IOException error) when (FileError.IsFileInUse(error))
        {
            throw new StartProblem(
                $"The game is already running on the data folder {Path.GetDirectoryName(path)}. Close it first, or name another folder with --data DIR."
            );
        }
    }

    static FileStream Create(string path) =>
        new(path, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0);

    /// <summary>A full disk shows here, and not when there is progress to save.</summary>
    static void CheckRoom(FileStream held)
    {
        held.Write(new byte[BytesOfASession]);
        held.Flush(flushToDisk: true);
        held.SetLength(0);
    }

    public void Dispose()
    {
        _log.Dispose();
        _lock.Dispose();
    }
}
