using System.Globalization;

namespace Engine;

/// <summary>Keeps the log in the data folder: this run and the one before.</summary>
public sealed class LogFile : IDisposable
{
    const long MaxBytes = 8 << 20;

    readonly Lock _lock = new();
    readonly StreamWriter _writer;

    public LogFile(string path)
    {
        if (File.Exists(path)) File.Move(path, Path.ChangeExtension(path, ".previous.txt"), overwrite: true);
        // Without a buffer of its own: what a full disk refuses must not come up again when the file is closed.
        _writer = new(new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.Read, bufferSize: 0)) { AutoFlush = true };
        Log.Written += Write;
    }

    void Write(LogLevel level, string text, string place)
    {
        lock (_lock)
        {
            if (_writer.BaseStream.Length > MaxBytes) return;
            try
            {
                _writer.WriteLine($"{DateTime.UtcNow.ToString("HH:mm:ss.fff", CultureInfo.InvariantCulture)} {Time.Frame,7} {level,-9} {text}");
                if (place.Length > 0 && level is LogLevel.Error or LogLevel.Exception) _writer.WriteLine(place);
            }
            catch (IOException) { } // a full disk must not stop the game
        }
    }

    public void Dispose()
    {
        Log.Written -= Write;
        _writer.Dispose();
    }
}
