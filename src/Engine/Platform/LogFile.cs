using System.Globalization;

namespace Engine;

/// <summary>Keeps the log in the data folder: this run and the one before.</summary>
public sealed class LogFile : IDisposable
{
    const long MaxBytes = 8 << 20;

    /// <summary>What fails in every frame would fill the file and hide the rest.</summary>
    const int MostRepeats = 20;

    readonly Lock _lock = new();
    readonly Dictionary<string, int> _failures = [];
    readonly StreamWriter _writer;

    public LogFile(string path)
    {
        var previous = Path.ChangeExtension(path, ".previous.txt");
        SafeFile.ClearWay(path);
        SafeFile.ClearWay(previous);
        if (File.Exists(path))
            File.Move(path, previous, overwrite: true);
        // Without a buffer of its own: what a full disk refuses must not come up again when the file is closed.
        _writer = new(new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.Read, bufferSize: 0))
        {
            AutoFlush = true,
        };
        Log.Written += Write;
    }

    void Write(LogLevel level, string text, string place)
    {
        lock (_lock)
        {
            if (_writer.BaseStream.Length > MaxBytes)
                return;
            var isFailure = level is LogLevel.Error or LogLevel.Exception;
            var times = isFailure ? _failures[text] = _failures.GetValueOrDefault(text) + 1 : 1;
            if (times > MostRepeats)
                return;
            try
            {
                _writer.WriteLine(
                    $"{DateTime.UtcNow.ToString("HH:mm:ss.fff", CultureInfo.InvariantCulture)} {Time.Frame, 7} {level, -9} {text}{(times == MostRepeats ? " (told for the last time)" : "")}"
                );
                if (place.Length > 0 && isFailure && times == 1)
                    _writer.WriteLine(place);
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
