using Korvex.LocalServices.Http;
using Korvex.LocalServices.Store;
using Microsoft.Data.Sqlite;

namespace Nimbral.Tests.Server;

public sealed class DatabaseTests : IDisposable
{
    private readonly DirectoryInfo _root = Directory.CreateTempSubdirectory("database-");

    public void Dispose() => _root.Delete(recursive: true);

    [Fact]
    public async Task A_connection_that_cannot_be_opened_does_not_block_later_writes()
    {
        var folder = _root.CreateSubdirectory("data").FullName;
        using var log = new RequestLog(Path.Combine(_root.FullName, "requests.log"), TimeProvider.System);
        using var database = Database.Open(Path.Combine(folder, "services.db"), log);

        Directory.Move(folder, folder + "-away");
        await Assert.ThrowsAsync<SqliteException>(() => database.Write(Insert));
        Directory.Move(folder + "-away", folder);

        Assert.Equal(1, await database.Write(Insert));

        static int Insert(Connection connection) => connection.Execute("INSERT INTO metrics (line) VALUES ('')");
    }
}
