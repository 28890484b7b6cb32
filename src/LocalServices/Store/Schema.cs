namespace Korvex.LocalServices.Store;

/// <summary>The tables. A change is a further script at the end of the list; earlier ones never change.</summary>
internal static class Schema
{
    private static readonly string[] _scripts = [First];

    /// <summary>Runs the scripts that the file has not seen yet.</summary>
    public static int BringUpToDate(Connection connection)
    {
        var version = (int)connection.Number("PRAGMA user_version");
        if (version > _scripts.Length)
            throw new InvalidDataException("The database was written by a newer version of this program; it is left as it is.");

        for (var i = version; i < _scripts.Length; i++)
            connection.Run(_scripts[i]);
        connection.Run($"PRAGMA user_version = {_scripts.Length}");
        return _scripts.Length;
    }

    /// <summary>All times are Unix milliseconds; items, challenges and tutorials are GUID texts in small letters.</summary>
    private const string First = """
        CREATE TABLE players (
            number INTEGER PRIMARY KEY,
            id TEXT NOT NULL UNIQUE,
            name TEXT NOT NULL,
            created INTEGER NOT NULL,
            salt BLOB,
            hash BLOB,
            inventory_version INTEGER NOT NULL DEFAULT 0,
            value INTEGER NOT NULL DEFAULT 0,
            rating INTEGER NOT NULL DEFAULT 0,
            top_ratings INTEGER NOT NULL DEFAULT 0,
            designs INTEGER NOT NULL DEFAULT 0,
            last_design INTEGER NOT NULL DEFAULT 0,
            avatar TEXT);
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

        CREATE TABLE used_structures (
            player INTEGER NOT NULL REFERENCES players,
            structure TEXT NOT NULL,
            count INTEGER NOT NULL,
            PRIMARY KEY (player, structure)) WITHOUT ROWID;
        """;
}
