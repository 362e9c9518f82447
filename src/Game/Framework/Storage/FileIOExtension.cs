using System.Security.Cryptography;
using System.Text;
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
        var plain = TrySerialize(item);
        return plain is null ? EReturn.BINARY_ERROR : Write(plain, path, key);
    }

    /// <summary>None when there is no such file, or it is damaged, or the key is another. A copy of what can't be read stays beside it.</summary>
    public static T? LoadFromFile<T>(string path, string? key = null)
        where T : class
    {
        if (!File.Exists(path))
        {
            Log.Info(path + "의 파일이 존재하지 않습니다.");
            return null;
        }
        try
        {
            var bytes = File.ReadAllBytes(path);
            return Deserialize<T>(key is null ? bytes : AES.DecryptFromStream(bytes, key));
        }
        catch (Exception error) when (error is IOException or CryptographicException or FormatException)
        {
            Log.Warning($"{path} can't be read and counts as missing; it is kept as {path}.damaged. {error.Message}");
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
        var plain = TrySerialize(item);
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

    static EReturn Write(byte[] plain, string path, string? key)
    {
        try
        {
            SafeFile.Write(path, key is null ? plain : AES.EncryptFromStream(plain, key));
            return EReturn.SUCCESS;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, $"{path} could not be written; the old file stays");
            return EReturn.WRITING_ERROR;
        }
    }

    static byte[]? TrySerialize(object item)
    {
        var node = item switch
        {
            IStoredObject stored => stored.Encode(),
            string text => text,
            _ => null,
        };
        if (node is null)
            Log.Info($"<color=#ff0000>{item.GetType().Name} can't be stored</color>");
        return node is null ? null : Encoding.UTF8.GetBytes(node.ToString());
    }

    static T Deserialize<T>(byte[] bytes)
        where T : class
    {
        var node = JsonNode.Parse(bytes);
        if (typeof(T) == typeof(string))
            return (T)(object)node.Value;
        if (Activator.CreateInstance<T>() is not IStoredObject stored)
            throw new FormatException($"{typeof(T).Name} can't be stored");
        stored.Decode(node);
        return (T)stored;
    }
}
