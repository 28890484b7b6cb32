/*
 * Holds the SQL script for the tables behind publishing and subscribing, almost all of which hang
 * off publisher_mods. Taking a mod down sets its removed flag and leaves the row, so subscriptions
 * and version history still have something to point at; deleting the row itself would cascade into
 * them. An upload joins a mod when PublishingRoutes fills its mod column, and versions then refer
 * to it by row number. The routes lean on the keys declared here: SubscriptionRoutes lets the
 * unique key on account, mod and loadout decide between adding a row and updating one.
 */
namespace Korvex.LocalServices.Publisher.Mods;

/// <summary>The migration that creates the tables of the mod catalogue. A loadout is what the routes call an activation set.</summary>
internal static class ModSchema
{
    /// <summary>
    /// Deleting a file row, directly or through a cascade, fires the trigger that records its file
    /// value in publisher_dropped_files, so code that deletes rows has no such bookkeeping to do. A
    /// version outlives its file: content becomes null, while the size copied into the version row
    /// remains. AUTOINCREMENT keeps the id of a deleted mod from being handed out again. The
    /// primary keys of ratings and reports allow one row per account and mod. The cascades and SET
    /// NULL work only on connections where SQLite's foreign key enforcement is on.
    /// </summary>
    public const string Initial = """
        CREATE TABLE publisher_mods (
            id INTEGER PRIMARY KEY AUTOINCREMENT,
            account INTEGER NOT NULL REFERENCES publisher_accounts ON DELETE CASCADE,
            namespace TEXT NOT NULL,
            name TEXT NOT NULL,
            display_name TEXT NOT NULL,
            author TEXT NOT NULL,
            os TEXT NOT NULL,
            created INTEGER NOT NULL,
            updated INTEGER NOT NULL,
            removed INTEGER NOT NULL DEFAULT 0,
            game_version TEXT,
            short_description TEXT,
            long_description TEXT,
            tags TEXT NOT NULL DEFAULT '[]',
            background TEXT,
            forum_link TEXT);
        CREATE INDEX publisher_mods_by_name ON publisher_mods (namespace, name);

        -- An upload is private and has no mod until a publication names it.
        CREATE TABLE publisher_mod_files (
            number INTEGER PRIMARY KEY AUTOINCREMENT,
            account INTEGER NOT NULL REFERENCES publisher_accounts ON DELETE CASCADE,
            namespace TEXT NOT NULL,
            mod_name TEXT NOT NULL,
            kind TEXT NOT NULL,
            name TEXT NOT NULL,
            file TEXT NOT NULL,
            size INTEGER NOT NULL,
            uploaded INTEGER NOT NULL,
            mod INTEGER REFERENCES publisher_mods ON DELETE CASCADE,
            position INTEGER NOT NULL DEFAULT 0);
        CREATE INDEX publisher_mod_files_by_account ON publisher_mod_files (account);
        CREATE INDEX publisher_mod_files_by_mod ON publisher_mod_files (mod);
        CREATE TRIGGER publisher_mod_file_deleted AFTER DELETE ON publisher_mod_files
        BEGIN INSERT INTO publisher_dropped_files VALUES (old.file); END;

        CREATE TABLE publisher_mod_versions (
            mod INTEGER NOT NULL REFERENCES publisher_mods ON DELETE CASCADE,
            version INTEGER NOT NULL,
            created INTEGER NOT NULL,
            changes TEXT,
            content INTEGER REFERENCES publisher_mod_files ON DELETE SET NULL,
            size INTEGER NOT NULL,
            PRIMARY KEY (mod, version)) WITHOUT ROWID;

        -- Each row names either a required mod or downloadable content.
        CREATE TABLE publisher_mod_dependencies (
            mod INTEGER NOT NULL REFERENCES publisher_mods ON DELETE CASCADE,
            position INTEGER NOT NULL,
            required INTEGER REFERENCES publisher_mods ON DELETE CASCADE,
            dlc TEXT,
            PRIMARY KEY (mod, position)) WITHOUT ROWID;

        CREATE TABLE publisher_mod_subscriptions (
            number INTEGER PRIMARY KEY,
            account INTEGER NOT NULL REFERENCES publisher_accounts ON DELETE CASCADE,
            mod INTEGER NOT NULL REFERENCES publisher_mods ON DELETE CASCADE,
            loadout INTEGER NOT NULL,
            version INTEGER NOT NULL,
            enabled INTEGER NOT NULL DEFAULT 0,
            position INTEGER NOT NULL,
            subscribed INTEGER NOT NULL,
            UNIQUE (account, mod, loadout));
        CREATE INDEX publisher_mod_subscriptions_by_mod ON publisher_mod_subscriptions (mod);

        CREATE TABLE publisher_mod_ratings (
            mod INTEGER NOT NULL REFERENCES publisher_mods ON DELETE CASCADE,
            account INTEGER NOT NULL REFERENCES publisher_accounts ON DELETE CASCADE,
            rating INTEGER NOT NULL,
            PRIMARY KEY (mod, account)) WITHOUT ROWID;

        CREATE TABLE publisher_mod_reports (
            mod INTEGER NOT NULL REFERENCES publisher_mods ON DELETE CASCADE,
            account INTEGER NOT NULL REFERENCES publisher_accounts ON DELETE CASCADE,
            reason TEXT NOT NULL,
            description TEXT,
            time INTEGER NOT NULL,
            PRIMARY KEY (mod, account)) WITHOUT ROWID;
        """;
}
