using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;

namespace GameServer;

/// <summary>One file of the players' database. One server at a time owns it; what is committed has reached the disk.</summary>
sealed class Database : IDisposable
{
    public const string InMemory = ":memory:";

    /// <summary>What each schema version adds. Steps that were released stay as they are; a change is a new step.</summary>
    static readonly string[] Migrations =
    [
        """
            CREATE TABLE player (id INTEGER PRIMARY KEY, device_id TEXT NOT NULL, seen INTEGER NOT NULL, state TEXT NOT NULL) STRICT;
            CREATE INDEX player_by_device ON player (device_id, seen);
            CREATE TABLE platform (platform_id TEXT PRIMARY KEY, player_id INTEGER NOT NULL REFERENCES player (id)) STRICT, WITHOUT ROWID;
            CREATE TABLE answered (number INTEGER PRIMARY KEY, device_id TEXT NOT NULL, form BLOB NOT NULL, answer TEXT NOT NULL) STRICT;
            CREATE INDEX answered_by_device ON answered (device_id, number);
            """,
        "CREATE TABLE shared (key TEXT PRIMARY KEY, state TEXT NOT NULL) STRICT, WITHOUT ROWID;",
        """
            CREATE TABLE written (serial INTEGER NOT NULL) STRICT;
            INSERT INTO written VALUES (0);
            ALTER TABLE player ADD COLUMN checksum BLOB;
            ALTER TABLE shared ADD COLUMN checksum BLOB;
            """,
        """
            CREATE TABLE contest_group (key TEXT PRIMARY KEY, state TEXT NOT NULL, checksum BLOB) STRICT, WITHOUT ROWID;
            INSERT INTO contest_group SELECT key, state, checksum FROM shared WHERE key GLOB 'contest/*/*/*';
            DELETE FROM shared WHERE key GLOB 'contest/*/*/*';
            """,
        "DROP INDEX answered_by_device; CREATE INDEX answered_by_form ON answered (form);",
        """
            ALTER TABLE written ADD COLUMN time INTEGER NOT NULL DEFAULT 0;
            ALTER TABLE written ADD COLUMN set_back_from INTEGER NOT NULL DEFAULT 0;
            ALTER TABLE written ADD COLUMN set_back_to INTEGER NOT NULL DEFAULT 0;
            """,
    ];

    /// <summary>SQLite's result when the disk has no more room.</summary>
    public const int Full = 13;

    /// <summary>Its results for a file that is held by another, and for one that it can't make sense of.</summary>
    const int Busy = 5;
    static readonly int[] Nonsense = [1, 8, 11, 26];

    const int HighestLikelyVersion = 100;

    readonly SqliteConnection _connection;
    long _changesAtCommit;

    /// <summary>Throws <see cref="InvalidDataException"/> for what the file holds, <see cref="IOException"/> for all else.</summary>
    public Database(string file)
    {
        var settings = new SqliteConnectionStringBuilder
        {
            DataSource = file,
            Pooling = false,
            DefaultTimeout = 2,
        };
        _connection = new SqliteConnection(settings.ToString());
        _connection.CreateFunction("checksum_of", (string text) => SHA256.HashData(Encoding.UTF8.GetBytes(text)));
        try
        {
            _connection.Open();
            Execute("PRAGMA locking_mode = EXCLUSIVE");
            Execute("PRAGMA journal_mode = WAL");
            Execute("PRAGMA synchronous = FULL");
            Migrate(file);
            if (file != InMemory && FindDamage() is { } damage)
                throw new InvalidDataException($"{file} is damaged: {damage}");
            Serial = (long)Value("SELECT serial FROM written")!;
            Clock.Latest = (long)Value("SELECT time FROM written")!;
            Clock.SetBackFrom = (long)Value("SELECT set_back_from FROM written")!;
            Clock.SetBackTo = (long)Value("SELECT set_back_to FROM written")!;
            _changesAtCommit = Changes;
        }
        catch (Exception error)
        {
            _connection.Dispose();
            if (error is SqliteException refused)
                throw Explain(file, refused);
            throw;
        }
    }

    /// <summary>Counts the commits that changed something: of two files, the one with more is the later.</summary>
    public long Serial { get; private set; }

    /// <summary>It is stored with every commit.</summary>
    public ClockHistory Clock { get; } = new();

    long Changes => (long)Value("SELECT total_changes()")!;
    object? Schema => Value("SELECT group_concat(sql) FROM (SELECT sql FROM sqlite_schema ORDER BY name)");

    /// <summary>Undone unless it is given to <see cref="Commit"/>.</summary>
    public SqliteTransaction Begin() => _connection.BeginTransaction(deferred: false);

    /// <summary>True when anything was written.</summary>
    public bool Commit(SqliteTransaction transaction)
    {
        var hasChanged = Changes != _changesAtCommit;
        if (hasChanged)
            Execute(
                "UPDATE written SET serial = $1, time = $2, set_back_from = $3, set_back_to = $4",
                Serial + 1,
                Clock.Latest,
                Clock.SetBackFrom,
                Clock.SetBackTo
            );
        transaction.Commit();
        if (hasChanged)
            Serial++;
        _changesAtCommit = Changes;
        return hasChanged;
    }

    /// <summary>Moves what the write-ahead log holds into the file itself.</summary>
    public void Checkpoint() => Execute("PRAGMA wal_checkpoint(TRUNCATE)");

    public void CopyTo(string file) => Execute("VACUUM INTO $1", file);

    public int Execute(string sql, params ReadOnlySpan<object> values)
    {
        using var command = Command(sql, values);
        return command.ExecuteNonQuery();
    }

    /// <summary>The first column of the first row, or null.</summary>
    public object? Value(string sql, params ReadOnlySpan<object> values)
    {
        using var command = Command(sql, values);
        return command.ExecuteScalar();
    }

    public void Dispose() => _connection.Dispose();

    SqliteCommand Command(string sql, ReadOnlySpan<object> values)
    {
        var command = _connection.CreateCommand();
        command.CommandText = sql;
        for (var i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"${i + 1}", values[i]);
        return command;
    }

    static Exception Explain(string file, SqliteException error)
    {
        if (error.SqliteErrorCode == Busy)
            return new IOException($"Another server is using {file}.", error);
        // A file that says of itself that it can't be written is damaged; one that the system protects is not.
        if (Nonsense.Contains(error.SqliteErrorCode) && !new FileInfo(file).IsReadOnly)
            return new InvalidDataException($"{file} is damaged: {error.Message}", error);
        return new IOException($"The players' database {file} cannot be opened: {error.Message}", error);
    }

    /// <summary>SQLite checks its own structure only, so documents have checksums. One edited by hand has NULL for it.</summary>
    string? FindDamage()
    {
        if (Value("PRAGMA integrity_check(1)") is string found and not "ok")
            return found;
        using var fresh = new Database(InMemory);
        if (!Equals(Schema, fresh.Schema) || Value("SELECT serial FROM written") is not long)
            return "its tables are not those of this program";
        foreach (var table in (string[])["player", "shared", "contest_group"])
            if (Value($"SELECT 1 FROM {table} WHERE checksum != checksum_of(state)") != null)
                return $"a row of \"{table}\" does not match its checksum";
        return null;
    }

    void Migrate(string file)
    {
        var version = Convert.ToInt32(Value("PRAGMA user_version"));
        if (version is < 0 or > HighestLikelyVersion)
            throw new InvalidDataException($"{file} is damaged: it has the version {version}");
        if (version > Migrations.Length)
            throw new IOException($"{file} was written by a newer version of this program.");
        for (; version < Migrations.Length; version++)
        {
            using var transaction = Begin();
            Execute(Migrations[version]);
            Execute($"PRAGMA user_version = {version + 1}");
            transaction.Commit();
        }
    }
}
