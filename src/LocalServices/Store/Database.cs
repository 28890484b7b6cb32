using System.Collections.Concurrent;
using Korvex.LocalServices.Http;
using Microsoft.Data.Sqlite;
using Nimbral.Common.Exceptions;

namespace Korvex.LocalServices.Store;

/// <summary>
/// The one file with all state. Readers work side by side on a steady view; writers take turns, and each writes
/// everything or nothing.
/// </summary>
internal sealed class Database : IDisposable
{
    private const int SecondsToWait = 5;

    private readonly string _connectionText;
    private readonly ConcurrentBag<Connection> _idle = [];
    private readonly SemaphoreSlim _writing = new(1, 1);

    private Database(string file)
    {
        _connectionText = new SqliteConnectionStringBuilder
        {
            DataSource = file,
            DefaultTimeout = SecondsToWait,
            Pooling = false,
        }.ToString();
    }

    /// <summary>Opens or makes the file. One that cannot be read is set aside under a new name, and a new one begins.</summary>
    public static Database Open(string file, RequestLog log)
    {
        try
        {
            return OpenChecked(file);
        }
        catch (SqliteException e) when (e.SqliteErrorCode is
            SQLitePCL.raw.SQLITE_NOTADB or SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_ERROR or SQLitePCL.raw.SQLITE_SCHEMA
            or SQLitePCL.raw.SQLITE_READONLY)
        {
            // An error in a statement means that a table which the file's version promises is not there.
            var aside = $"{file}.unreadable-{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}";
            foreach (var ending in (string[])["", "-wal", "-shm"])
            {
                if (File.Exists(file + ending)) File.Move(file + ending, aside + ending);
            }

            log.Error($"The database cannot be read ({e.Message}). It is kept as {aside}, and a new one begins.");
            return OpenChecked(file);
        }
    }

    public T Read<T>(Func<Connection, T> work)
    {
        var connection = Take();
        try
        {
            return connection.Transact("BEGIN", work);
        }
        finally
        {
            _idle.Add(connection);
        }
    }

    /// <summary>Does the work as one transaction; a failure leaves no trace of it.</summary>
    public async Task<T> Write<T>(Func<Connection, T> work)
    {
        if (!await _writing.WaitAsync(TimeSpan.FromSeconds(SecondsToWait)).ConfigureAwait(false))
            throw new NimbralException(202, 500, "The database is busy");

        var connection = Take();
        try
        {
            return connection.Transact("BEGIN IMMEDIATE", work);
        }
        finally
        {
            _idle.Add(connection);
            _writing.Release();
        }
    }

    public void Dispose()
    {
        foreach (var connection in _idle)
            connection.Dispose();
        _writing.Dispose();
    }

    private static Database OpenChecked(string file)
    {
        UserOnly.Append(file).Dispose();
        var database = new Database(file);
        using var connection = new Connection(database._connectionText);
        if (connection.One("PRAGMA quick_check(1)", row => row.GetString(0)) is not "ok" and var fault)
            throw new SqliteException(fault, SQLitePCL.raw.SQLITE_CORRUPT);

        connection.Run("PRAGMA journal_mode = WAL");
        connection.Transact("BEGIN IMMEDIATE", Schema.BringUpToDate);
        return database;
    }

    private Connection Take() => _idle.TryTake(out var connection) ? connection : new Connection(_connectionText);
}
