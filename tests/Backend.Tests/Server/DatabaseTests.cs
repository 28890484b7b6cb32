/*
 * Exercises `Database` against real SQLite files, covering recovery from a failed open,
 * culture-independent creation, migration from an older schema and repair of a damaged index. The
 * tests go through `Database.Open` with a `RequestLog`, and two of them also change the file over
 * separate unpooled connections, which must be closed before `Database.Open` runs on it. Files
 * live under one temporary root that is deleted after the test.
 */
using System.Globalization;
using Korvex.LocalServices.Http;
using Korvex.LocalServices.Store;
using Microsoft.Data.Sqlite;

namespace Nimbral.Tests.Server;

public sealed class DatabaseTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance per test, so tests never share this directory and can reuse the
    /// same file names.
    /// </summary>
    private readonly DirectoryInfo _root = Directory.CreateTempSubdirectory("database-");

    public void Dispose() => _root.Delete(recursive: true);

    [Fact]
    public async Task A_connection_that_cannot_be_opened_does_not_block_later_writes()
    {
        var folder = _root.CreateSubdirectory("data").FullName;
        using var log = new RequestLog(Path.Combine(_root.FullName, "requests.log"), TimeProvider.System);
        using var database = Database.Open(Path.Combine(folder, "services.db"), log);

        // With the folder gone the first write cannot reach its file and must throw; once it is
        // back, the same insert has to succeed and report one row.
        Directory.Move(folder, folder + "-away");
        await Assert.ThrowsAsync<SqliteException>(() => database.Write(Insert));
        Directory.Move(folder + "-away", folder);

        Assert.Equal(1, await database.Write(Insert));

        static int Insert(Connection connection) => connection.Execute("INSERT INTO metrics (line) VALUES ('')");
    }

    [Fact]
    public void A_database_can_be_created_under_a_culture_with_its_own_minus_sign()
    {
        var culture = CultureInfo.CurrentCulture;
        // This culture can format negative numbers with extra or different sign characters, which
        // SQL would not parse if a number were formatted with the current culture.
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("ar-SA");
        try
        {
            using var log = new RequestLog(Path.Combine(_root.FullName, "requests.log"), TimeProvider.System);
            using var database = Database.Open(Path.Combine(_root.FullName, "services.db"), log);

            Assert.False(database.IsReplacement);
        }
        finally
        {
            CultureInfo.CurrentCulture = culture;
        }
    }

    [Fact]
    public void Ratings_that_version_9_kept_back_until_their_message_was_opened_count_after_the_update()
    {
        var file = Path.Combine(_root.FullName, "services.db");
        using (var old = new Connection($"Data Source={file};Pooling=False"))
        {
            // Nine scripts plus the matching `user_version` imitate a version 9 file, so opening
            // it must apply only the later migrations.
            foreach (var script in Schema.Migrations.Take(9)) old.Execute(script);
            old.Execute("PRAGMA user_version = 9");
            old.Execute("INSERT INTO players (id, name, created, rating) VALUES ('a', 'Ann', 0, 120), ('b', 'Bo', 0, 300), ('c', 'Cy', 0, 0)");
            old.Execute("INSERT INTO runs VALUES (1, 'Sprint', 1, '', '', 0, 0, 0, 0, 0, 0, 0, 1, 0), (2, 'Sprint', 2, '', '', 0, 0, 0, 0, 0, 0, 0, 1, 0)");
            old.Execute("INSERT INTO designs (run, player, picture, quality, submitted, rating) VALUES (1, 1, '', 0, 0, 410), (2, 1, '', 0, 0, 350), (1, 2, '', 0, 0, 250)");
        }

        using var log = new RequestLog(Path.Combine(_root.FullName, "requests.log"), TimeProvider.System);
        using var database = Database.Open(file, log);

        // A player ends with the higher of the stored rating and the best design: Ann max(120,
        // 410, 350) = 410, Bo max(300, 250) = 300, and Cy, without designs, stays at 0.
        Assert.Equal(
            [410, 300, 0], database.Read(static connection => connection.Query("SELECT rating FROM players ORDER BY number", static row => row.GetInt32(0))));
    }

    [Fact]
    public async Task Damage_that_the_quick_check_misses_is_repaired_when_a_request_finds_it()
    {
        var file = Path.Combine(_root.FullName, "services.db");
        using var log = new RequestLog(Path.Combine(_root.FullName, "requests.log"), TimeProvider.System);
        using (var database = Database.Open(file, log))
            await database.Write(static connection => connection.Execute("INSERT INTO players (id, name, created) VALUES ('a', 'Ann', 0), ('b', 'Bo', 0)"));

        // Moves a row while one of its indexes is detached.
        const string Index = "FROM sqlite_master WHERE name = 'players_by_value'";
        var (page, sql) = Change($"SELECT rootpage || '|' || sql {Index}").Split('|') is [var first, var second] ? (first, second) : default;
        // Deleting only the schema row leaves the index pages in place, so the next update skips
        // them and they keep Ann's old entry.
        Change($"PRAGMA writable_schema = ON; DELETE {Index}");
        Change("UPDATE players SET number = 9 WHERE id = 'a'");
        Change($"PRAGMA writable_schema = ON; INSERT INTO sqlite_master VALUES ('index', 'players_by_value', 'players', {page}, '{sql}')");

        using (var damaged = Database.Open(file, log))
        {
            // The first read meets the stale entry and fails, but also triggers the repair, so the
            // identical second read succeeds. Values tie, so number decides: Bo's 2 precedes Ann's
            // 9.
            Assert.Throws<SqliteException>(() => ReadNames(damaged));
            Assert.Equal(["Bo", "Ann"], ReadNames(damaged));
        }

        using var reopened = Database.Open(file, log);
        Assert.Equal(["Bo", "Ann"], ReadNames(reopened));
        // Shows the file was mended in place and not swapped for a new one.
        Assert.False(reopened.IsReplacement);

        static List<string> ReadNames(Database database) =>
            database.Read(static connection => connection.Query("SELECT name FROM players ORDER BY value DESC, number", static row => row.GetString(0)));

        string Change(string sql)
        {
            // A fresh connection per call reloads the schema, so the update does not know the
            // deleted index.
            using var connection = new SqliteConnection($"Data Source={file};Pooling=False");
            connection.Open();
            using var command = connection.CreateCommand();
            command.CommandText = sql;
            return command.ExecuteScalar() as string ?? "";
        }
    }
}
