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
                    ? StartProblem.InLanguage(
                        $"데이터 폴더가 있는 디스크가 가득 찼어요: {path}\n자리를 만들거나, --data DIR로 다른 디스크의 폴더를 골라 주세요.",
                        $"The disk with the data folder {path} is full. Make room on it, or name a folder on another disk with --data DIR."
                    )
                    : StartProblem.InLanguage(
                        $"데이터 폴더를 쓸 수 없어요: {error.Message}\n--data DIR로 다른 폴더를 고를 수 있어요.",
                        $"The data folder {path} can't be used: {error.Message}\nAnother one can be named with --data DIR."
                    )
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
                StartProblem.InLanguage(
                    $"게임이 이미 실행 중이에요. 먼저 그 게임을 끝내거나, --data DIR로 다른 데이터 폴더를 골라 주세요.\n지금 쓰는 폴더: {Path.GetDirectoryName(path)}",
                    $"The game is already running on the data folder {Path.GetDirectoryName(path)}. Close it first, or name another folder with --data DIR."
                )
            );
        }
    }

    /// <summary>Who starts again right after closing the window finds the first program still saving, and waits for it.</summary>
    static FileStream Create(string path)
    {
        const int Tries = 60;
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                return new(path, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0);
            }
            catch (IOException error) when (FileError.IsFileInUse(error) && attempt < Tries)
            {
                Thread.Sleep(50);
            }
        }
    }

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
