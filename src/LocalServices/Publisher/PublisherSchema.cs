namespace Korvex.LocalServices.Publisher;

/// <summary>The migrations that create the publisher platform's tables. Tokens and device ids are stored only as hashes.</summary>
internal static class PublisherSchema
{
    public const string Initial = """
        CREATE TABLE publisher_salt (salt TEXT NOT NULL);
        INSERT INTO publisher_salt VALUES (hex(randomblob(16)));

        CREATE TABLE publisher_accounts (
            number INTEGER PRIMARY KEY AUTOINCREMENT,
            id TEXT NOT NULL UNIQUE,
            created INTEGER NOT NULL,
            device BLOB UNIQUE,
            email TEXT COLLATE NOCASE UNIQUE,
            salt BLOB,
            hash BLOB,
            source TEXT,
            referer TEXT,
            details TEXT NOT NULL DEFAULT '{}');

        CREATE TABLE publisher_sessions (
            token BLOB PRIMARY KEY,
            refresh_token BLOB UNIQUE,
            account INTEGER NOT NULL REFERENCES publisher_accounts ON DELETE CASCADE,
            namespace TEXT NOT NULL,
            trust TEXT NOT NULL,
            renewed INTEGER NOT NULL) WITHOUT ROWID;
        CREATE INDEX publisher_sessions_by_account ON publisher_sessions (account);

        CREATE TABLE publisher_merges (
            id TEXT PRIMARY KEY,
            account INTEGER NOT NULL REFERENCES publisher_accounts ON DELETE CASCADE,
            status TEXT NOT NULL) WITHOUT ROWID;

        CREATE TABLE publisher_viewed_documents (
            account INTEGER NOT NULL REFERENCES publisher_accounts ON DELETE CASCADE,
            title TEXT NOT NULL,
            PRIMARY KEY (account, title)) WITHOUT ROWID;

        CREATE TABLE publisher_events (
            number INTEGER PRIMARY KEY,
            namespace TEXT NOT NULL,
            time INTEGER NOT NULL,
            event TEXT NOT NULL,
            key_values TEXT NOT NULL,
            meta TEXT NOT NULL);
        """;

    public const string PlayerData = """
        CREATE TABLE publisher_profiles (
            account INTEGER NOT NULL REFERENCES publisher_accounts ON DELETE CASCADE,
            namespace TEXT NOT NULL,
            username TEXT NOT NULL,
            PRIMARY KEY (account, namespace)) WITHOUT ROWID;

        CREATE TABLE publisher_achievements (
            account INTEGER NOT NULL REFERENCES publisher_accounts ON DELETE CASCADE,
            namespace TEXT NOT NULL,
            id TEXT NOT NULL,
            progress INTEGER NOT NULL,
            achieved INTEGER,
            updated INTEGER NOT NULL,
            PRIMARY KEY (account, namespace, id)) WITHOUT ROWID;

        CREATE TABLE publisher_values (
            account INTEGER NOT NULL REFERENCES publisher_accounts ON DELETE CASCADE,
            namespace TEXT NOT NULL,
            path TEXT NOT NULL,
            modified INTEGER NOT NULL,
            value TEXT,
            PRIMARY KEY (account, namespace, path));

        CREATE TABLE publisher_cloud_saves (
            account INTEGER NOT NULL REFERENCES publisher_accounts ON DELETE CASCADE,
            namespace TEXT NOT NULL,
            path TEXT NOT NULL,
            id TEXT NOT NULL UNIQUE,
            file TEXT NOT NULL,
            size INTEGER NOT NULL,
            public INTEGER NOT NULL,
            user_agent TEXT NOT NULL,
            created INTEGER NOT NULL,
            modified INTEGER NOT NULL,
            PRIMARY KEY (account, namespace, path));

        -- Holds rows only during a transaction: the files to delete once it has committed.
        CREATE TABLE publisher_dropped_files (file TEXT NOT NULL);
        CREATE TRIGGER publisher_cloud_save_deleted AFTER DELETE ON publisher_cloud_saves
            BEGIN INSERT INTO publisher_dropped_files VALUES (old.file); END;
        CREATE TRIGGER publisher_cloud_save_replaced AFTER UPDATE OF file ON publisher_cloud_saves
            BEGIN INSERT INTO publisher_dropped_files VALUES (old.file); END;
        """;
}
