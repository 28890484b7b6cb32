using System.Buffers;
using System.Security.Cryptography;
using Korvex.LocalServices.Http;
using Korvex.LocalServices.Store;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;

namespace Korvex.LocalServices.Publisher.Storage;

/// <summary>An uploaded file. Its id is random, and its content never changes.</summary>
internal sealed record StoredFile(string Id, long Size);

/// <summary>
/// The folder of uploaded files. One database row owns each file; a delete trigger on its table adds the id to
/// publisher_dropped_files, and the file is deleted once that transaction has committed.
/// </summary>
internal sealed class FileStore
{
    public const long MaxFileBytes = 64 << 20;
    public const int BufferSize = 256 << 10;

    // An oversized body is drained up to this size, so that its sender receives the error.
    private const long MaxDrainedBytes = 4 * MaxFileBytes;

    private readonly string _folder;
    private readonly RequestLog _log;

    public FileStore(string folder, Database database, RequestLog log)
    {
        _folder = folder;
        _log = log;
        UserOnly.CreateFolder(folder);

        // The files may belong to a database that was set aside and could still be repaired.
        if (!database.HasBackups) DeleteUnowned(database.Read(FindOwned));
    }

    /// <summary>Returns the files whose rows the current write transaction has deleted.</summary>
    public static List<string> TakeDropped(Connection database) =>
        database.Query("DELETE FROM publisher_dropped_files RETURNING file", static row => row.GetString(0));

    /// <summary>Lifts the server's limit on the body. Call it before the body is read.</summary>
    public static void AllowLargeBody(HttpRequest request)
    {
        if (request.HttpContext.Features.Get<IHttpMaxRequestBodySizeFeature>() is { IsReadOnly: false } limit) limit.MaxRequestBodySize = MaxDrainedBytes;
    }

    /// <summary>Streams the request body to a new file. Nothing remains of an oversized or aborted upload.</summary>
    public async Task<StoredFile> Receive(HttpRequest request)
    {
        var id = RandomNumberGenerator.GetHexString(32, lowercase: true);
        var buffer = ArrayPool<byte>.Shared.Rent(BufferSize);
        try
        {
            var size = 0L;
            using var file = UserOnly.Append(PathOf(id));
            for (int count; (count = await request.Body.ReadAsync(buffer).ConfigureAwait(false)) > 0;)
            {
                size += count;
                if (size <= MaxFileBytes) file.Write(buffer, 0, count);
            }

            if (size > MaxFileBytes) throw PublisherException.TooLarge($"A file holds at most {MaxFileBytes >> 20} MB");

            // The file that this one replaces is deleted next, so a power cut must not lose this one. Flushing a new file also stores
            // its name, but not a later renaming.
            file.Flush(flushToDisk: true);
            return new StoredFile(id, size);
        }
        catch
        {
            Delete(id);
            throw;
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(buffer);
        }
    }

    /// <summary>The stream stays readable when the file is deleted.</summary>
    public FileStream Open(string id) => new(PathOf(id), FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete, bufferSize: 0);

    public void Delete(string id)
    {
        try
        {
            File.Delete(PathOf(id));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            _log.Error($"An unused file cannot be deleted: {e.Message}");
        }
    }

    /// <summary>The owning tables are the ones whose triggers report dropped files.</summary>
    private static HashSet<string> FindOwned(Connection database)
    {
        var tables = database.Query(
            "SELECT DISTINCT tbl_name FROM sqlite_master WHERE type = 'trigger' AND sql LIKE '%publisher_dropped_files%'", static row => row.GetString(0));
        return [.. tables.SelectMany(table => database.Query($"SELECT file FROM {table}", static row => row.GetString(0)))];
    }

    /// <summary>Deletes what an interrupted upload or deletion left behind.</summary>
    private void DeleteUnowned(HashSet<string> owned)
    {
        foreach (var file in new DirectoryInfo(_folder).EnumerateFiles())
        {
            // A recent one may belong to a second instance of the game.
            if (!owned.Contains(file.Name) && file.LastWriteTimeUtc < DateTime.UtcNow.AddHours(-1)) Delete(file.Name);
        }
    }

    private string PathOf(string name) => Path.Combine(_folder, name);
}
