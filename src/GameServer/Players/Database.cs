using Microsoft.Data.Sqlite;

namespace GameServer;

/// <summary>The players' database. One server at a time owns it; an answered request has reached the disk.</summary>
sealed class Database : IDisposable
{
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
    ];

    readonly SqliteConnection _connection;

    public Database(string? folder)
    {
        string file = ":memory:";
        if (folder != null)
        {
            Directory.CreateDirectory(folder);
            file = Path.Combine(folder, "players.db");
        }
        _connection = new SqliteConnection(
            new SqliteConnectionStringBuilder
            {
                DataSource = file,
                Pooling = false,
                DefaultTimeout = 2,
            }.ToString()
        );
        try
        {
            _connection.Open();
            Execute("PRAGMA locking_mode = EXCLUSIVE");
            Execute("PRAGMA journal_mode = WAL");
            Execute("PRAGMA synchronous = FULL");
            Migrate(file);
        }
        catch (SqliteException error)
        {
            _connection.Dispose();
            throw new IOException(
                error.SqliteErrorCode == 5
                    ? $"Another server is using {file}."
                    : $"The players' database {file} cannot be opened: {error.Message}",
                error
            );
        }
    }

    /// <summary>Undone unless it is committed.</summary>
    public SqliteTransaction Begin() => _connection.BeginTransaction(deferred: false);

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
        for (int i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"${i + 1}", values[i]);
        return command;
    }

    void Migrate(string file)
    {
        int version = Convert.ToInt32(Value("PRAGMA user_version"));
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
