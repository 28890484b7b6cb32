using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Korvex.LocalServices.Store;

/// <summary>The schema migrations. To change the schema, append a script; never edit an earlier one.</summary>
internal static class Schema
{
    public static readonly string[] Migrations =
    [
        InitialSchema, MessageIdsPerPlayer, VotingOptionsFetched, StoreOrders, Publisher.PublisherSchema.Initial, Metrics,
        Publisher.PublisherSchema.PlayerData, Publisher.Mods.ModSchema.Initial, EditedRuns, UncountedRatings,
        DeletedDesigns,
    ];

    /// <summary>Runs the migrations that the file does not have yet.</summary>
    /// <exception cref="SqliteException">The tables do not match the file's schema version.</exception>
    public static int Migrate(Connection connection)
    {
        var version = (int)connection.QueryLong("PRAGMA user_version");
        if (version > Migrations.Length)
            throw new InvalidDataException("The database was written by a newer version of this program; it is left as it is.");

        if (version < 0) throw new SqliteException("its version is negative", SQLitePCL.raw.SQLITE_CORRUPT);

        for (var i = version; i < Migrations.Length; i++)
            connection.Execute(Migrations[i]);
        connection.Execute($"PRAGMA user_version = {Migrations.Length}");

        // application_id stores a checksum of the scripts and the file's columns, so the comparison runs only after either has
        // changed.
        var columns = ColumnsOf(connection);
        var checksum = BitConverter.ToInt32(SHA256.HashData(Encoding.UTF8.GetBytes(string.Concat([.. Migrations, .. columns]))));
        if (connection.QueryLong("PRAGMA application_id") != checksum)
        {
            using var fresh = new Connection("Data Source=:memory:");
            foreach (var script in Migrations)
                fresh.Execute(script);
            if (!columns.SequenceEqual(ColumnsOf(fresh)))
                throw new SqliteException("its tables do not match the schema", SQLitePCL.raw.SQLITE_SCHEMA);

            // SQLite cannot read the minus sign of some cultures, such as the Arabic ones.
            connection.Execute(string.Create(CultureInfo.InvariantCulture, $"PRAGMA application_id = {checksum}"));
        }

        return Migrations.Length;
    }

    private static List<string> ColumnsOf(Connection connection) => connection.Query(
        "SELECT t.name || '.' || c.name FROM sqlite_master t, pragma_table_info(t.name) c WHERE t.type = 'table' ORDER BY 1",
        static row => row.GetString(0));

    /// <summary>All times are Unix milliseconds; item, challenge and tutorial ids are lower-case GUID strings.</summary>
    private const string InitialSchema = """
        CREATE TABLE players (
            number INTEGER PRIMARY KEY,
            id TEXT NOT NULL UNIQUE,
            name TEXT NOT NULL,
            created INTEGER NOT NULL,
            salt BLOB,
            hash BLOB,
            inventory_version INTEGER NOT NULL DEFAULT 0,
            value INTEGER NOT NULL DEFAULT 0,
            rating INTEGER NOT NULL DEFAULT 0);
        CREATE INDEX players_by_rating ON players (rating DESC, number);
        CREATE INDEX players_by_value ON players (value DESC, number);

        CREATE TABLE sessions (
            token BLOB PRIMARY KEY,
            player INTEGER NOT NULL REFERENCES players,
            expires INTEGER NOT NULL,
            balancing TEXT NOT NULL,
            inventory_seen INTEGER NOT NULL DEFAULT 0) WITHOUT ROWID;

        CREATE TABLE items (
            number INTEGER PRIMARY KEY,
            player INTEGER NOT NULL REFERENCES players,
            item TEXT NOT NULL,
            quantity INTEGER NOT NULL,
            level INTEGER NOT NULL,
            version INTEGER NOT NULL,
            created INTEGER NOT NULL,
            updated INTEGER NOT NULL,
            UNIQUE (player, item));

        CREATE TABLE runs (
            id INTEGER PRIMARY KEY AUTOINCREMENT,
            track TEXT,
            number INTEGER,
            name TEXT NOT NULL,
            challenge TEXT NOT NULL,
            preview INTEGER NOT NULL,
            submission INTEGER NOT NULL,
            voting INTEGER NOT NULL,
            finish INTEGER NOT NULL,
            postview INTEGER NOT NULL,
            archived INTEGER NOT NULL DEFAULT 0,
            has_house INTEGER NOT NULL DEFAULT 0,
            rated INTEGER NOT NULL DEFAULT 0,
            UNIQUE (track, number));
        CREATE INDEX runs_by_end ON runs (finish);

        CREATE TABLE designs (
            number INTEGER PRIMARY KEY,
            run INTEGER NOT NULL REFERENCES runs,
            player INTEGER NOT NULL REFERENCES players,
            picture TEXT NOT NULL,
            client_data BLOB,
            quality REAL NOT NULL,
            submitted INTEGER NOT NULL,
            shown INTEGER NOT NULL DEFAULT 0,
            votes_for INTEGER NOT NULL DEFAULT 0,
            votes_against INTEGER NOT NULL DEFAULT 0,
            rating INTEGER NOT NULL DEFAULT 0,
            rating_before INTEGER NOT NULL DEFAULT 0,
            state INTEGER NOT NULL DEFAULT 0,
            message TEXT,
            UNIQUE (run, player));
        CREATE INDEX designs_by_player ON designs (player);

        CREATE TABLE design_structures (
            player INTEGER NOT NULL REFERENCES players,
            run INTEGER NOT NULL REFERENCES runs,
            structure TEXT NOT NULL,
            count INTEGER NOT NULL,
            PRIMARY KEY (player, run, structure)) WITHOUT ROWID;

        CREATE TABLE pictures (id TEXT PRIMARY KEY, data BLOB NOT NULL);

        CREATE TABLE voting_sessions (
            number INTEGER PRIMARY KEY AUTOINCREMENT,
            player INTEGER NOT NULL REFERENCES players,
            challenge TEXT NOT NULL,
            run INTEGER REFERENCES runs,
            paid INTEGER NOT NULL DEFAULT 0);
        CREATE INDEX voting_sessions_by_player ON voting_sessions (player);

        CREATE TABLE voting_options (
            session INTEGER NOT NULL REFERENCES voting_sessions ON DELETE CASCADE,
            author TEXT NOT NULL,
            PRIMARY KEY (session, author)) WITHOUT ROWID;

        CREATE TABLE messages (
            number INTEGER PRIMARY KEY AUTOINCREMENT,
            id TEXT NOT NULL UNIQUE,
            player INTEGER NOT NULL REFERENCES players,
            state INTEGER NOT NULL DEFAULT 0,
            deleted INTEGER NOT NULL DEFAULT 0,
            body BLOB NOT NULL);
        CREATE INDEX messages_by_player ON messages (player, number);

        CREATE TABLE recurrent_rewards (
            player INTEGER NOT NULL REFERENCES players,
            reward TEXT NOT NULL,
            period INTEGER NOT NULL,
            PRIMARY KEY (player, reward)) WITHOUT ROWID;

        CREATE TABLE tutorial_modules (
            player INTEGER NOT NULL REFERENCES players,
            tutorial TEXT NOT NULL,
            module TEXT NOT NULL,
            PRIMARY KEY (player, tutorial, module)) WITHOUT ROWID;
        """;

    /// <summary>Makes message ids unique per player instead of globally: developers choose ids, which repeat across players.</summary>
    private const string MessageIdsPerPlayer = """
        CREATE TABLE new_messages (
            number INTEGER PRIMARY KEY AUTOINCREMENT,
            id TEXT NOT NULL,
            player INTEGER NOT NULL REFERENCES players,
            state INTEGER NOT NULL DEFAULT 0,
            deleted INTEGER NOT NULL DEFAULT 0,
            body BLOB NOT NULL,
            UNIQUE (player, id));
        INSERT INTO new_messages SELECT number, id, player, state, deleted, body FROM messages;
        DROP TABLE messages;
        ALTER TABLE new_messages RENAME TO messages;
        CREATE INDEX messages_by_player ON messages (player, number);
        """;

    private const string VotingOptionsFetched = "ALTER TABLE voting_sessions ADD COLUMN options_fetched INTEGER NOT NULL DEFAULT 0;";

    /// <summary>An edited run does not follow the schedule file.</summary>
    private const string EditedRuns = "ALTER TABLE runs ADD COLUMN edited INTEGER NOT NULL DEFAULT 0; UPDATE runs SET edited = archived;";

    /// <summary>Earlier versions counted a rating towards the player's best one only when its inbox message was opened.</summary>
    private const string UncountedRatings = """
        UPDATE players SET rating = MAX(rating, IFNULL((SELECT MAX(designs.rating) FROM designs WHERE player = players.number), 0));
        """;

    /// <summary>The deleted designs of a house player, and those of them with the best rating. The profile still counts them.</summary>
    private const string DeletedDesigns = """
        ALTER TABLE players ADD COLUMN deleted_designs INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE players ADD COLUMN deleted_top_designs INTEGER NOT NULL DEFAULT 0;
        """;

    /// <summary>The test store's open orders, and the receipts that the shop has accepted.</summary>
    private const string StoreOrders = """
        CREATE TABLE store_orders (
            id TEXT PRIMARY KEY,
            account BLOB NOT NULL,
            product TEXT NOT NULL,
            UNIQUE (account, product));

        CREATE TABLE used_receipts (order_id TEXT PRIMARY KEY) WITHOUT ROWID;
        """;

    private const string Metrics = "CREATE TABLE metrics (number INTEGER PRIMARY KEY, line TEXT NOT NULL);";
}
