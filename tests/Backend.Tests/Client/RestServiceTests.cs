using Korvex.Engine.Testing;
using Korvex.Nimbral.Libs.Rest.Base;
using Korvex.Nimbral.Libs.Rest.Challenge;
using Korvex.Quendel.Core;
using Korvex.Testing;
using Nimbral.ClientAPI;
using Nimbral.ClientAPI.Balancing;
using Nimbral.ClientAPI.Inventory;
using Nimbral.ClientAPI.User;
using Nimbral.Common.Authentication;
using Nimbral.Common.User;

namespace Nimbral.Tests.Client;

public sealed class RestServiceTests : IDisposable
{
    // Started and stopped on the thread pool: a continuation on the test's thread would wait for a frame that never runs.
    private readonly RecordingServer _server = Task.Run(RecordingServer.Start).GetAwaiter().GetResult();
    private readonly TestHost _game = new();
    private readonly RecordingLogger _log = new();

    public void Dispose()
    {
        _game.Dispose();
        Task.Run(() => _server.DisposeAsync().AsTask()).GetAwaiter().GetResult();
    }

    [Fact]
    public void A_login_calls_back_on_the_main_thread_and_applies_to_later_requests()
    {
        var service = Connect();
        service.RestOptions.Headers["SessionToken"] = "old";
        _server.Handler = RecordingServer.Reply(200, "0a 01 74 12 01 75 1a 01 62");
        var thread = 0;

        new UserAPI(service).Authenticate(
            new LoginRequest { UserId = "u" }, _ => thread = Environment.CurrentManagedThreadId, null);
        _game.RunUntil(() => thread != 0);
        _server.Handler = RecordingServer.Reply(200, "");
        UserDto? other = null;
        new UserAPI(service).FindUser("other", user => other = user, null);
        _game.RunUntil(() => other is not null);

        Assert.Equal(Environment.CurrentManagedThreadId, thread);
        Assert.Equal(["POST authentication", "GET user/other"], _server.Requests.Select(request => request.Line));
        Assert.Equal([null, "t"], _server.Requests.Select(request => request.Headers.GetValueOrDefault("SessionToken")));
        Assert.All(_server.Requests, request => Assert.Equal("application/x-protobuf", request.Headers["Content-Type"]));
        Assert.Equal(
            [$"Info Rest service initialized with Base URI '{_server.Address}/'", "Debug Sending request: [POST]:authentication"],
            _log.Lines.Take(2));
    }

    [Fact]
    public void The_callback_APIs_send_their_routes_and_call_back()
    {
        var service = Connect();
        var balancing = new BalancingAPI(service);
        var inventory = new InventoryAPI(service);
        var challenges = new ChallengeApi(service);
        _server.Handler = RecordingServer.Reply(200, "");
        (string Line, Action<Action<object>> Send)[] calls =
        [
            ("GET balancing", done => balancing.GetBalancing(done, null)),
            ("GET balancing/version", done => balancing.DebugListVersions(done, null)),
            ("GET balancing/version/release/42", done => balancing.DebugGetBalancing("release/42", done, null)),
            ("GET inventory", done => inventory.ReadInventory(done, null)),
            ("POST inventory/levelup", done => inventory.LevelUp(new(), done, null)),
            ("POST inventory/upgrade", done => inventory.Upgrade(new(Guid.NewGuid()), done, null)),
            ("POST inventory/changequantity", done => inventory.ChangeQuantity(new(), done, null)),
            ("POST inventory/changelevel", done => inventory.ChangeLevel(new(), done, null)),
            ("GET challenge/me", done => challenges.ListUserSubmissions(done, null)),
            ("GET challenge/12/a%2Fb", done => challenges.ListTopEventSubmissions(new("12"), new("a/b"), done, null)),
        ];

        foreach (var call in calls)
        {
            object? response = null;
            call.Send(answer => response = answer);
            _game.RunUntil(() => response is not null);
        }

        Assert.Equal(calls.Select(call => call.Line), _server.Requests.Select(request => request.Line));
    }

    [Theory]
    [InlineData(404, "08 02 12 09 4e 6f 74 20 66 6f 75 6e 64", "application/x-protobuf", 2)]
    [InlineData(404, "08 02 12 09 4e 6f 74 20 66 6f 75 6e 64", "text/html", null)]
    [InlineData(500, "3c 68 74 6d 6c 3e", "application/x-protobuf", null)]
    [InlineData(200, "3c 68 74 6d 6c 3e", "application/x-protobuf", null)]
    [InlineData(302, "", "application/x-protobuf", 0)]
    public void Every_failure_reaches_the_error_callback(int status, string body, string type, int? code)
    {
        _server.Handler = RecordingServer.Reply(status, body, type);

        var error = Fail(Connect());

        Assert.Equal((status, code, false), (error.StatusCode, error.ExceptionDTO?.Code, error.IsTimeout));
    }

    [Fact]
    public void The_timeout_is_read_from_the_options_for_each_request()
    {
        _server.Handler = context => Task.Delay(TimeSpan.FromSeconds(20), context.RequestAborted);
        var service = Connect();
        service.RestOptions.Timeout = 1;

        var error = Fail(service);

        Assert.Equal((0, true), (error.StatusCode, error.IsTimeout));
    }

    private RestService Connect() => new(_log, RoutineRunner.Instance!, _server.Address);

    private Error Fail(RestService service)
    {
        Error? error = null;
        new UserAPI(service).FindUser("u", _ => Assert.Fail("Success reported"), failure => error = failure);
        _game.RunUntil(() => error is not null);
        return error!;
    }
}
