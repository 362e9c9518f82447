using System.Globalization;
using Microsoft.Data.Sqlite;

namespace GameServer;

/// <summary>
/// Keeps the players safe from damaged files. Beside the database lie a checked copy and the serial of the last commit, which
/// gives away what SQLite passes over in silence: an emptied file, or a broken write-ahead log.
/// </summary>
sealed class Storage : IDisposable
{
    /// <summary>Shorter than a stage, so a single player's every result is copied, while many players share one copy.</summary>
    static readonly TimeSpan BetweenCopies = TimeSpan.FromSeconds(10);

    readonly ServerOptions _options;
    readonly string _file;
    DateTimeOffset _copied = DateTimeOffset.MinValue;
    bool _isCopyDue;
    int _asideFolders;

    public Storage(ServerOptions options)
    {
        _options = options;
        if (options.DataFolder == null)
        {
            _file = Database.InMemory;
            Database = new Database(_file);
            return;
        }
        Directory.CreateDirectory(options.DataFolder);
        _file = Path.Combine(options.DataFolder, "players.db");
        foreach (var file in (string[])[_file, _file + "-wal", CopyFile, SerialFile])
            TakeOver(file);
        Database = OpenLatest();
        Guard(WriteSerial);
        Guard(WriteCopy);
    }

    public Database Database { get; }
    public Recovery Recovery { get; private set; }

    string CopyFile => _file + ".copy";
    string SerialFile => _file + ".serial";

    /// <summary>A milestone is what a player must not lose, such as a result or a payment: a copy follows it.</summary>
    public void Commit(SqliteTransaction transaction, bool isMilestone)
    {
        if (!Database.Commit(transaction) || _file == Database.InMemory)
            return;
        Guard(WriteSerial);
        if (isMilestone)
            Guard(Database.Checkpoint);

        _isCopyDue |= isMilestone;
        WriteDueCopy();
    }

    /// <summary>How long a copy that is due is still held back; null when there is none.</summary>
    public TimeSpan? CopyWait
    {
        get
        {
            var wait = BetweenCopies - (_options.Clock.GetUtcNow() - _copied).Duration();
            return !_isCopyDue ? null
                : wait > TimeSpan.Zero ? wait
                : TimeSpan.Zero;
        }
    }

    public void WriteDueCopy()
    {
        if (CopyWait != TimeSpan.Zero)
            return;
        Guard(WriteCopy);
        _copied = _options.Clock.GetUtcNow();
        _isCopyDue = false;
    }

    /// <summary>Closing the database empties its write-ahead log.</summary>
    public void Dispose()
    {
        if (_file != Database.InMemory)
            Guard(WriteCopy);
        Database.Dispose();
    }

    /// <summary>The database, or its copy when that is all that is left or knows more.</summary>
    Database OpenLatest()
    {
        var found = TryOpen(_file);
        var copied = SerialOfCopy();
        if (found != null && found.Serial >= copied)
        {
            if (found.Serial < ReadSerial())
            {
                SetAside(); // the copy alone: it may hold the last remains, and is about to be replaced
                Report(found);
            }
            return found;
        }

        found?.Dispose();
        SetAside(_file, _file + "-wal");
        if (copied >= 0)
            File.Copy(CopyFile, _file);
        var restored = new Database(_file);
        Report(restored);
        return restored;
    }

    void Report(Database left)
    {
        var hasPlayers = left.Value("SELECT 1 FROM player") != null;
        Recovery = hasPlayers ? Recovery.Restored : Recovery.StartedAnew;
        _options.Log($"The players' database was damaged or behind; it goes on from commit {left.Serial}.");
    }

    Database? TryOpen(string file)
    {
        try
        {
            return new Database(file);
        }
        catch (InvalidDataException damage)
        {
            _options.Log(damage.Message);
            return null;
        }
    }

    /// <summary>-1 without a sound copy.</summary>
    long SerialOfCopy()
    {
        using var copy = File.Exists(CopyFile) ? TryOpen(CopyFile) : null;
        return copy?.Serial ?? -1;
    }

    /// <summary>A file that can't be read still tells that there was a database before.</summary>
    long ReadSerial()
    {
        if (!File.Exists(SerialFile))
            return 0;
        return long.TryParse(File.ReadAllText(SerialFile), out var serial) ? serial : 1;
    }

    void WriteSerial() => File.WriteAllText(SerialFile, Database.Serial.ToString(CultureInfo.InvariantCulture));

    /// <summary>
    /// A folder in a file's place is moved away, and so is a file that the system keeps from this program, after a start as another
    /// user for example. What can be read of that goes on as a file of the player's own.
    /// </summary>
    void TakeOver(string file)
    {
        if (!Path.Exists(file) || CanUse(file))
            return;
        var aside = Path.Combine(MakeAsideFolder(), Path.GetFileName(file));
        _options.Log($"{file} can't be used; it is kept as {aside}.");
        Directory.Move(file, aside);
        try
        {
            if (File.Exists(aside) && !OperatingSystem.IsWindows())
                File.SetUnixFileMode(aside, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        }
        catch (UnauthorizedAccessException) { } // it belongs to somebody else, and may be readable all the same
        try
        {
            File.WriteAllBytes(file, File.ReadAllBytes(aside));
        }
        catch (UnauthorizedAccessException) { }
    }

    static bool CanUse(string file)
    {
        try
        {
            File.Open(file, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite).Dispose();
            return true;
        }
        catch (UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Keeps damaged files and the copy, for whoever wants to rescue more from them.</summary>
    void SetAside(params string[] damaged)
    {
        var folder = MakeAsideFolder();
        foreach (var file in damaged.Where(File.Exists))
            File.Move(file, Path.Combine(folder, Path.GetFileName(file)));
        if (File.Exists(CopyFile))
            File.Copy(CopyFile, Path.Combine(folder, Path.GetFileName(CopyFile)));
    }

    string MakeAsideFolder() =>
        Directory.CreateDirectory($"{_file}.damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss}-{++_asideFolders}").FullName;

    /// <summary>The old copy gives way only to one that has been opened and found sound.</summary>
    void WriteCopy()
    {
        var next = CopyFile + ".new";
        File.Delete(next);
        Database.CopyTo(next);
        new Database(next).Dispose();
        using (var written = File.OpenHandle(next, access: FileAccess.Write))
            RandomAccess.FlushToDisk(written);
        File.Move(next, CopyFile, overwrite: true);
    }

    /// <summary>A precaution that fails, on a full disk for example, must not fail a request that is committed.</summary>
    void Guard(Action precaution)
    {
        try
        {
            precaution();
        }
        catch (Exception error)
            when (error is IOException or InvalidDataException or SqliteException or UnauthorizedAccessException)
        {
            _options.LogError($"The players could not be safeguarded: {error.Message}");
        }
    }
}
