using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using Korvex.Testing.Game;
using Nimbral.ClientAPI;
using Nimbral.Common;
using Nimbral.Common.Exceptions;
using Nimbral.Common.InboxMessage.Entities;
using Nimbral.Common.Serialization;

namespace Nimbral.Tests.Server;

public sealed class BadRequestTests
{
    [Theory]
    [InlineData("GET", "nowhere", 0, 404, 2)]
    [InlineData("GET", "club/my", 0, 404, 2)]
    [InlineData("DELETE", "shop", 0, 405, 1)]
    [InlineData("POST", "inventory/upgrade", 70_000, 413, 1)]
    [InlineData("PUT", "challenge/1/e004a14b-f231-4394-8ced-3dedf8bb1d5a", 9 << 20, 413, 1)]
    [InlineData("GET", "scheduling/viewable?startTime=x&endTime=1", 0, 400, 1)]
    [InlineData("GET", "user/nobody", 0, 404, 2)]
    [InlineData("GET", "user/%2e%2e", 0, 404, 2)]
    [InlineData("GET", "pictures/..%2FHouse.yaml", 0, 404, 2)]
    [InlineData("POST", "authenticationWithoutValidation", 0, 401, 3)]
    [InlineData("PUT", "scheduling", 0, 401, 3)]
    [InlineData("POST", "inboxmessage", 0, 401, 3)]
    [InlineData("POST", "inventory/changelevel", 0, 401, 3)]
    [InlineData("PUT", "challenge/cheat/1/e004a14b-f231-4394-8ced-3dedf8bb1d5a/me", 0, 401, 3)]
    public async Task Errors_reach_the_client_with_their_status_and_code(string method, string path, int length, int status, int code)
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();

        var answer = await Send(server, player, method, path, new byte[length]);

        Assert.Equal((status, code), answer);
    }

    [Fact]
    public async Task Garbage_sent_to_any_route_neither_breaks_the_server_nor_changes_the_player()
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        var before = ProtobufSerializer.Serialize(await player.Inventory.ReadInventory());
        var random = new Random(5);
        (string, string)[] routes =
        [
            ("POST", "user"), ("POST", "authentication"), ("POST", "inventory/changequantity"), ("POST", "inventory/upgrade"), ("POST", "shop"),
            ("PUT", "challenge/1/5ffdede3-b23a-93b0-7928-89000fb14e9c"), ("POST", "challenge/5ffdede3-b23a-93b0-7928-89000fb14e9c/vote"),
            ("POST", "tutorial/progression/5ffdede3-b23a-93b0-7928-89000fb14e9c?module=x"), ("POST", "inboxmessage/x/claim"),
        ];

        foreach (var (method, path) in routes)
        {
            for (var i = 0; i < 20; i++)
            {
                var body = new byte[random.Next(1, 60)];
                random.NextBytes(body);
                Assert.InRange((await Send(server, player, method, path, body)).Status, 400, 499);
            }
        }

        Assert.Equal(before, ProtobufSerializer.Serialize(await player.Inventory.ReadInventory()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_truncated_request_does_nothing(bool isAbrupt)
    {
        await using var server = await TestServer.Start();
        using var player = await server.NewPlayer();
        var address = new Uri(server.Host.Settings.BackendAddress);
        using (var connection = new TcpClient(address.Host, address.Port))
        {
            // The part that is sent of the 90 declared bytes is a complete purchase.
            var head = $"POST /backend/shop HTTP/1.1\r\nHost: x\r\nSessionToken: {player.Options.Headers["SessionToken"]}\r\nContent-Length: 90\r\n\r\n";
            connection.Client.Send([.. Encoding.ASCII.GetBytes(head), 8, 1, 16, 1, 24, 1]);
            connection.Client.LingerState = new LingerOption(isAbrupt, 0);
        }

        while (!server.Exchanges.Any(exchange => exchange.Path == "/backend/shop"))
            await Task.Delay(10, TestContext.Current.CancellationToken);

        Assert.Equal(500, await player.Count(Goods.Gems));
    }

    [Fact]
    public async Task Requests_succeed_when_the_log_disk_is_full()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Needs /dev/full.");
        await using var server = await TestServer.Start();
        await server.Host.DisposeAsync();
        var log = Path.Combine(server.Folder, "requests.log");
        File.Delete(log);
        File.CreateSymbolicLink(log, "/dev/full");

        await server.Open();
        using var player = await server.NewPlayer();
        await server.Host.DisposeAsync();

        File.Delete(log);
        await server.Open();
    }

    [Fact]
    public async Task A_player_cannot_act_for_another()
    {
        await using var server = await TestServer.Start();
        using var ann = await server.NewPlayer();
        using var bob = await server.NewPlayer();
        var parcel = (await bob.Rewards.CheckRewards()).Messages![0];

        Assert.Equal(404, (await Assert.ThrowsAsync<Error>(() => ann.Inbox.MarkAsClaimed(parcel.MessageId!))).StatusCode);
        Assert.Equal(404, (await Assert.ThrowsAsync<Error>(() => ann.Inbox.Delete(parcel.MessageId!))).StatusCode);
        ann.Options.Headers["UserId"] = bob.Id;
        Assert.Equal(401, (await Assert.ThrowsAsync<Error>(ann.Challenges.ListUserSubmissions)).StatusCode);
        ann.Options.Headers["SessionToken"] = "guessed";
        Assert.Equal(401, (await Assert.ThrowsAsync<Error>(ann.Inventory.ReadInventory)).StatusCode);

        Assert.Equal(InboxMessageState.Created, Assert.Single((await bob.Inbox.List(null, 5)).Messages!).State);
    }

    private static async Task<(int Status, int Code)> Send(TestServer server, TestPlayer player, string method, string path, byte[] body)
    {
        using var http = new HttpClient();
        using var request = new HttpRequestMessage(new HttpMethod(method), new Uri(server.Host.Settings.BackendAddress + path, new UriCreationOptions { DangerousDisablePathAndQueryCanonicalization = true }));
        foreach (var (name, value) in player.Options.Headers)
            request.Headers.Add(name, value);
        if (body.Length > 0)
            request.Content = new ByteArrayContent(body) { Headers = { ContentType = new MediaTypeHeaderValue(CommonConstants.MimeType.Protobuf) } };
        using var answer = await http.SendAsync(request);
        Assert.Equal("application/x-protobuf", answer.Content.Headers.ContentType?.ToString());
        return ((int)answer.StatusCode, ProtobufSerializer.Deserialize<ExceptionDTO>(await answer.Content.ReadAsByteArrayAsync()).Code);
    }
}
