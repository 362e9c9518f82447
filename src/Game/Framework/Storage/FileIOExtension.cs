using KZMFramework;

namespace Zemvora2;

/// <summary>
/// Encrypted object files: what must survive a restart and not be edited by hand.
/// The key belongs to the file's meaning, never to its folder: a moved data folder stays readable.
/// </summary>
public static class FileIOExtension
{
    public enum EReturn
    {
        SUCCESS = 0,
        NO_OBJECT = 1,
        BINARY_ERROR = 2,
        WRITING_ERROR = 3,
    }

    static readonly HashSet<string> _openedFileStreams = [];
    static readonly Lock _lock = new();

    /// <summary>Holds an <see cref="IStoredObject"/> or a text.</summary>
    public static EReturn SaveAsFile(object? item, string path, string? key = null)
    {
        if (item is null)
            return EReturn.NO_OBJECT;
        Directory.CreateDirectory(path[..path.LastIndexOf('/')]);
        return Pack(() => StoredForm.Write(item)) is { } plain ? Write(plain, path, key) : EReturn.BINARY_ERROR;
    }

    /// <summary>None when there is no such file, or it is damaged, or the key is another. A copy of what can't be read stays beside it.</summary>
    public static T? LoadFromFile<T>(string path, string? key = null)
        where T : class
    {
        if (!Exists(path))
            return null;
        try
        {
            return Read<T>(path, key);
        }
        catch (Exception error) // whatever the bytes make of a decoder, the game starts
        {
            Log.Warning($"{path} can't be read and counts as missing; it is kept as {path}.damaged. {error.Message}");
            if (error is not UnauthorizedAccessException)
                FileWork.Try(() => File.Copy(path, path + ".damaged", overwrite: true));
            return null;
        }
    }

    /// <summary>The object is read now; encrypting and writing happen on a worker. One save a path at a time.</summary>
    public static void AsyncSaveAsFile(object item, string path, string? key = null)
    {
        lock (_lock)
        {
            if (!_openedFileStreams.Add(path))
            {
                Log.Warning($"[FILE_IO_EXTENTION] {path} is saving now please try later");
                return;
            }
        }
        var plain = Pack(() => StoredForm.Write(item));
        Task.Run(() =>
        {
            try
            {
                Directory.CreateDirectory(path[..path.LastIndexOf('/')]);
                if (plain is not null)
                    Write(plain, path, key);
                Log.Info($"[FILE_IO_EXTENTION] Async save thread is done ; {path}");
            }
            catch (Exception error)
            {
                Log.Exception(error, $"{path} could not be saved");
            }
            finally
            {
                lock (_lock)
                    _openedFileStreams.Remove(path);
            }
        });
    }

    public static bool DeleteFile(string path)
    {
        try
        {
            File.Delete(path);
            return true;
        }
        catch (DirectoryNotFoundException)
        {
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }

    /// <summary>False when there was no such file.</summary>
    public static bool RemoveFile(string path)
    {
        if (!Exists(path))
            return false;
        File.Delete(path);
        return true;
    }

    /// <summary>None, and an error in the log, for what can't be stored.</summary>
    public static byte[]? Serialize(object item) => OrLogged(() => StoredForm.Write(item));

    public static T? Deserialize<T>(byte[] bytes)
        where T : class => OrLogged(() => StoredForm.Read<T>(bytes));

    public static T? Copy<T>(T item)
        where T : class => Serialize(item) is { } bytes ? Deserialize<T>(bytes) : null;

    /// <summary>Every failure is an error for the caller.</summary>
    internal static T Read<T>(string path, string? key)
        where T : class
    {
        var bytes = File.ReadAllBytes(path);
        return StoredForm.Read<T>(key is null ? bytes : AES.DecryptFromStream(bytes, key));
    }

    internal static byte[] Encrypted(byte[] plain, string? key) =>
        key is null ? plain : AES.EncryptFromStream(plain, key);

    static bool Exists(string path)
    {
        if (File.Exists(path))
            return true;
        Log.Info(path + "의 파일이 존재하지 않습니다.");
        return false;
    }

    static EReturn Write(byte[] plain, string path, string? key)
    {
        if (Pack(() => Encrypted(plain, key)) is not { } bytes)
            return EReturn.BINARY_ERROR;
        try
        {
            SafeFile.Write(path, bytes);
            return EReturn.SUCCESS;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, $"{path} could not be written; the old file stays");
            return EReturn.WRITING_ERROR;
        }
    }

    static byte[]? Pack(Func<byte[]> step) =>
        OrLogged(step, static error => Log.Info($"<color=#ff0000>{error.Message}</color>"));

    static T? OrLogged<T>(Func<T> step, Action<Exception>? tell = null)
        where T : class
    {
        try
        {
            return step();
        }
        catch (Exception error) // whatever an object or its bytes make of a coder, the caller learns that it failed
        {
            if (tell is null)
                Log.Error(error.ToString());
            else
                tell(error);
            return null;
        }
    }
}
