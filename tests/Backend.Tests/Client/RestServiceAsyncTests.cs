/*
 * Exercises the REST client against a RecordingServer: session headers, error mapping, subscriber
 * dispatch, address checks and body formats. A test sets the server's Handler, sends a request
 * through the service or an API class, and then checks the outcome, the recorded requests or what
 * the subscribers saw. Failures fall into two groups that the tests keep apart: an Error for
 * refusals and an unreachable backend, and other exceptions for requests that cannot be built or
 * responses that cannot be parsed.
 */
using System.Collections.Concurrent;
using Korvex.Nimbral.Libs.Rest.Extensions;
using Nimbral.ClientAPI;
using Nimbral.ClientAPI.Handler;
using Nimbral.ClientAPI.Http;
using Nimbral.ClientAPI.Serializer;
using Nimbral.ClientAPI.User;
using Nimbral.Common.Authentication;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Inventory;
using Nimbral.Common.User;
using Vantor.Common.Challenge;

namespace Nimbral.Tests.Client;

public sealed class RestServiceAsyncTests
{
    private const string Unreachable = "Handling exception, not able to reach backend.";

    [Fact]
    public async Task A_login_gives_every_later_request_its_session()
    {
        await using var server = await RecordingServer.Start();
        using var service = server.Connect();
        var users = new UserApiAsync(service);

        await users.CreateUser(new CreateUserRequest());
        server.Handler = RecordingServer.Reply(200, "0a 01 74 12 01 75 1a 01 62");
        var session = await users.Authenticate(new LoginRequest());
        // The rejected login must leave the earlier session in place. The lookup after it
        // therefore still sends the user, token and balancing version from the successful login.
        server.Handler = RecordingServer.Reply(401, "08 03");
        await Assert.ThrowsAsync<Error>(() => users.Authenticate(new LoginRequest()));
        await Assert.ThrowsAsync<Error>(() => users.FindUser(UserId.Of("other")));

        Assert.Equal("t", session.SessionToken);
        // A missing header becomes "-". The four entries are the creation, the first login, the
        // rejected login and the lookup; the first login has no session yet because its own
        // response supplies it.
        var sent = server.Requests.Select(request => string.Join(
            ' ', new[] { "UserId", "SessionToken", "BalancingVersion" }.Select(name => request.Headers.GetValueOrDefault(name, "-"))));
        Assert.Equal(["- - -", "- - -", "u t b", "u t b"], sent);
    }

    /// <summary>
    /// A decodable body supplies code and message, and an empty one leaves code 0 and no text.
    /// Status 502 is reported as 503 with the timeout flag, just like a backend that does not
    /// answer at all.
    /// </summary>
    [Theory]
    [InlineData(404, "08 02 12 09 4e 6f 74 20 66 6f 75 6e 64", "Status code: 404 Timeout: False Error code: 2 Error message: Not found")]
    [InlineData(500, "", "Status code: 500 Timeout: False Error code: 0 Error message: ")]
    [InlineData(302, "", "Status code: 302 Timeout: False Error code: 0 Error message: ")]
    [InlineData(502, "3c 68 74 6d 6c 3e", "Status code: 503 Timeout: True")]
    public async Task An_error_response_reaches_the_caller_and_the_subscribers_once(int status, string body, string expected)
    {
        await using var server = await RecordingServer.Start();
        server.Handler = context =>
        {
            // The Location header matters for the 302 case: a client that followed redirects would
            // send a second request, and the check for a single request would fail. It has to be
            // set before the body is written, because headers are fixed once the response starts.
            context.Response.Headers.Location = "/elsewhere";
            return RecordingServer.Reply(status, body)(context);
        };
        using var handler = new GlobalResponseHandler();
        var seen = new ConcurrentQueue<Error>();
        handler.Subscribe<Error>(seen.Enqueue, 0);
        using var service = server.Connect(handler);

        var error = await Assert.ThrowsAsync<Error>(() => service.MakeRequestWithoutData("user", HttpMethod.Get));

        Assert.Equal(expected, error.ToPrettyString());
        // The subscriber gets the very object that the caller catches, and gets it only once.
        Assert.Same(error, Assert.Single(seen));
        Assert.Single(server.Requests);
    }

    [Fact]
    public async Task No_response_counts_as_unreachable()
    {
        await using var server = await RecordingServer.Start();
        using var cut = server.Connect();
        server.Handler = context =>
        {
            // The connection is cut before any status is sent, so the client has no response to
            // map.
            context.Abort();
            return Task.CompletedTask;
        };
        await AssertUnreachable(cut.MakeRequestWithoutData<UserDto>("user", HttpMethod.Get));

        // The delay far exceeds the client's timeout of 1. RequestAborted ends it early once the
        // client has given up.
        server.Handler = context => Task.Delay(TimeSpan.FromSeconds(20), context.RequestAborted);
        using var slow = server.Connect(timeout: 1);
        await AssertUnreachable(slow.MakeRequestWithoutData<UserDto>("user", HttpMethod.Get));

        // There is no using here because the early Dispose is the case under test. The request is
        // started without being awaited, so it is still pending when its client goes away.
        var given = server.Connect(timeout: 0);
        var pending = given.MakeRequestWithoutData<UserDto>("user", HttpMethod.Get);
        given.Dispose();
        await AssertUnreachable(pending);
    }

    [Fact]
    public async Task A_request_that_cannot_be_built_does_not_count_as_unreachable()
    {
        await using var server = await RecordingServer.Start();
        using var service = server.Connect();
        // .NET refuses a line break in a header value with a FormatException. It must reach the
        // caller unchanged, since a mistake in the request says nothing about the backend.
        var request = new Request { Path = "user", Method = HttpMethod.Get, Headers = { ["Name"] = "two\nlines" } };

        await Assert.ThrowsAsync<FormatException>(() => service.MakeRequest(request));
    }

    [Fact]
    public async Task An_unparsable_response_fails_with_its_own_error()
    {
        await using var server = await RecordingServer.Start();
        server.Handler = RecordingServer.Reply(200, "3c 68 74 6d 6c 3e");
        using var service = server.Connect();

        // The exact exception type is left to the serializer; what matters is that it is not an
        // Error.
        var failure = await Assert.ThrowsAnyAsync<Exception>(() => service.MakeRequestWithoutData<UserDto>("user", HttpMethod.Get));

        Assert.IsNotType<Error>(failure);
        // The same bytes cause no failure when no response type is requested, because the body is
        // then not parsed.
        await service.MakeRequestWithoutData("user", HttpMethod.Get);
    }

    [Fact]
    public async Task Subscribers_receive_a_response_under_all_its_types()
    {
        await using var server = await RecordingServer.Start();
        using var handler = new GlobalResponseHandler();
        var seen = new ConcurrentQueue<string>();
        // Late is a named function so that it can be removed again: Unsubscribe needs a delegate
        // equal to the subscribed one, which a second lambda would not be.
        void Late(ChallengeVoteResponse response) => seen.Enqueue("class, late");
        handler.Subscribe<object>(_ => seen.Enqueue("object"), -9);
        handler.Subscribe<ChallengeVoteResponse>(Late, 5);
        handler.Subscribe<ChallengeVoteResponse>(_ => seen.Enqueue("class, early"), -1);
        handler.Subscribe<IInventoryUpdateResponse>(_ => seen.Enqueue("interface"), 9);
        // Removing a handler that was never added must do nothing.
        handler.Unsubscribe<UserDto>(_ => { });
        using var service = server.Connect(handler);

        await service.MakeRequestWithoutData<ChallengeVoteResponse>("vote", HttpMethod.Post);
        handler.Unsubscribe<ChallengeVoteResponse>(Late);
        await service.MakeRequestWithoutData<ChallengeVoteResponse>("vote", HttpMethod.Post);

        // Numbers order handlers only within one type, lowest first: -1 runs before 5. Across
        // types the interface comes first and object last, even though they were given 9 and -9.
        // The second request lacks only the removed handler.
        Assert.Equal(
            ["interface", "class, early", "class, late", "object", "interface", "class, early", "object"], seen);
    }

    [Theory]
    [InlineData("http://backend.example", false)]
    [InlineData("ftp://127.0.0.1", false)]
    [InlineData("backend", false)]
    [InlineData("https://backend.example", true)]
    [InlineData("http://localhost:8080/backend", true)]
    public void Secrets_go_only_to_safe_addresses(string address, bool isSafe)
    {
        // The address is checked in the constructor, so no connection is attempted. Plain http
        // passes for localhost but not for a remote host, ftp is refused even for loopback, and a
        // relative address is refused as well.
        var failure = Record.Exception(
            () => new RestServiceAsync(new RestOptions { BaseUri = address }, new JsonRestSerializer(), null).Dispose());

        Assert.Equal(isSafe, failure is null);
    }

    [Fact]
    public async Task Json_bodies_have_the_json_content_type()
    {
        await using var server = await RecordingServer.Start();
        server.Handler = RecordingServer.Reply(200, "7b 22 43 6f 64 65 22 3a 37 7d", "application/json");
        // Connect would install the protobuf serializer, so the service is built by hand here.
        using var service = new RestServiceAsync(new RestOptions { BaseUri = server.Address }, new JsonRestSerializer(), null);

        var answer = await service.MakeRequest<ExceptionDTO, ExceptionDTO>(new ExceptionDTO { Code = 1 }, "any", HttpMethod.Post);

        Assert.Equal(7, answer.Code);
        var request = Assert.Single(server.Requests);
        Assert.Equal(("application/json", "application/json"), (request.Headers["Accept"], request.Headers["Content-Type"]));
        // The body is compared byte by byte, so member order and spacing of the JSON count.
        Assert.Equal("7b 22 43 6f 64 65 22 3a 31 2c 22 4d 65 73 73 61 67 65 22 3a 6e 75 6c 6c 7d", request.Body);
    }

    /// <summary>
    /// Takes a task that is already running, which lets a caller dispose the client before the
    /// result is checked. The status 503 is supplied by the client, as no response arrived.
    /// </summary>
    private static async Task AssertUnreachable(Task request)
    {
        var error = await Assert.ThrowsAsync<Error>(() => request);
        Assert.Equal((Unreachable, 503, true), (error.Message, error.StatusCode, error.IsTimeout));
    }
}
