using System.Collections.Concurrent;
using Korvex.LocalServices.Http;
using Microsoft.Data.Sqlite;
using Nimbral.Common.Exceptions;

namespace Korvex.LocalServices.Store;

/// <summary>
/// The SQLite file that holds all server state. Readers run concurrently on a snapshot; writers are serialized, and each write is
/// atomic.
/// </summary>
internal sealed class Database : IDisposable
{
    private const int TimeoutSeconds = 5;
    private const string BackupMark = ".unreadable-";
    private const string SuspectMark = ".suspect";

    private readonly string _file;
    private readonly RequestLog _log;
    private readonly string _connectionString;
    private readonly ConcurrentStack<Connection> _idle = [];
    private readonly SemaphoreSlim _writeLock = new(1, 1);

    private Database(string file, RequestLog log)
    {
        _file = file;
        _log = log;
        _connectionString = new SqliteConnectionStringBuilder
        {
            DataSource = file,
            DefaultTimeout = TimeoutSeconds,
            Pooling = false,
        }.ToString();
    }

    /// <summary>True when it replaced an unusable file.</summary>
    public bool IsReplacement { get; private set; }

    /// <summary>True when an unusable file was ever set aside and is still there.</summary>
    public bool HasBackups => Directory.EnumerateFiles(Path.GetDirectoryName(_file)!, $"{Path.GetFileName(_file)}{BackupMark}*").Any();

    /// <summary>Opens or creates the file. An unusable file is renamed and replaced with an empty database.</summary>
    public static Database Open(string file, RequestLog log)
    {
        try
        {
            return OpenChecked(file, log);
        }
        catch (SqliteException e) when (e.SqliteErrorCode is
            SQLitePCL.raw.SQLITE_NOTADB or SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_ERROR or SQLitePCL.raw.SQLITE_SCHEMA
            or SQLitePCL.raw.SQLITE_READONLY)
        {
            // SQLITE_ERROR here means that a table required by the file's schema version is missing.
            var backup = $"{file}{BackupMark}{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}";
            foreach (var suffix in (string[])["", "-wal", "-shm"])
            {
                if (File.Exists(file + suffix)) File.Move(file + suffix, backup + suffix);
            }

            log.Error($"The database cannot be read ({e.Message}). It was moved to {backup} and replaced with an empty one.");
            var replacement = OpenChecked(file, log);
            replacement.IsReplacement = true;
            return replacement;
        }
    }

    public T Read<T>(Func<Connection, T> work) => Transact("BEGIN", work);

    /// <summary>Runs the work in one transaction, which is rolled back if it throws.</summary>
    /// <param name="work">Reads and changes the data.</param>
    /// <param name="checksReferences">False for work that deletes runs: for each, SQLite would search the structures of all designs.</param>
    public async Task<T> Write<T>(Func<Connection, T> work, bool checksReferences = true)
    {
        if (!await _writeLock.WaitAsync(TimeSpan.FromSeconds(TimeoutSeconds)).ConfigureAwait(false))
            throw new NimbralException(202, 500, "The database is busy");

        try
        {
            return Transact("BEGIN IMMEDIATE", work, checksReferences);
        }
        finally
        {
            _writeLock.Release();
        }
    }

    public void Dispose()
    {
        foreach (var connection in _idle)
            connection.Dispose();
        _writeLock.Dispose();
    }

    private static Database OpenChecked(string file, RequestLog log)
    {
        UserOnly.Append(file).Dispose();
        var database = new Database(file, log);
        using var connection = new Connection(database._connectionString);

        // The quick check does not compare the indexes with their tables; a request that found them at odds has left the mark.
        if (File.Exists(file + SuspectMark) || !IsSound(connection, "quick_check")) Repair(connection, log);
        File.Delete(file + SuspectMark);
        connection.Execute("PRAGMA journal_mode = WAL");
        connection.Transact("BEGIN IMMEDIATE", Schema.Migrate);
        return database;
    }

    /// <summary>Rebuilds the indexes, which loses nothing. Throws if the tables are damaged too.</summary>
    private static void Repair(Connection connection, RequestLog log)
    {
        if (IsSound(connection, "integrity_check")) return;
        log.Error("The database is damaged. Its indexes are rebuilt.");
        try
        {
            connection.Execute("REINDEX");
        }
        catch (SqliteException e) when (e.SqliteErrorCode == SQLitePCL.raw.SQLITE_CONSTRAINT)
        {
            // The values in the tables are damaged, which the next check reports.
        }

        if (!IsSound(connection, "integrity_check")) throw new SqliteException("its tables are damaged", SQLitePCL.raw.SQLITE_CORRUPT);
    }

    private static bool IsSound(Connection connection, string check) =>
        connection.QueryFirst($"PRAGMA {check}(1)", static row => row.GetString(0)) == "ok";

    private T Transact<T>(string begin, Func<Connection, T> work, bool checksReferences = true)
    {
        if (!_idle.TryPop(out var connection)) connection = new Connection(_connectionString, _log);
        try
        {
            if (!checksReferences) connection.Execute("PRAGMA foreign_keys = OFF");
            return connection.Transact(begin, work);
        }
        catch (SqliteException e) when (e.SqliteErrorCode == SQLitePCL.raw.SQLITE_CORRUPT)
        {
            MarkAsSuspect();
            RepairNow(connection);
            throw;
        }
        finally
        {
            if (!checksReferences) connection.Execute("PRAGMA foreign_keys = ON");
            _idle.Push(connection);
        }
    }

    /// <summary>Lets the game go on after a restart of its own, which leaves the server running.</summary>
    private void RepairNow(Connection connection)
    {
        try
        {
            Repair(connection, _log);
        }
        catch (SqliteException e)
        {
            _log.Error($"The database could not be repaired while it is in use ({e.Message}). The program has to be closed and started again.");
        }
    }

    private void MarkAsSuspect()
    {
        try
        {
            File.Create(_file + SuspectMark).Dispose();
        }
        catch (IOException e)
        {
            _log.Error($"The next start will not check the database: {e.Message}");
        }
    }
}
