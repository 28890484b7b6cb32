/*
 * Checks what the request builder and HTTP layer put on the wire, what they refuse to send, and
 * how failures come back. Most tests build a request, send it to Peer and compare the recorded
 * line, headers and body with the expected text. Refusals are proved by an error together with an
 * empty request queue, and secrecy by searching the captured log. Credentials take missing parts
 * from the cached session, the configuration or the device, so those must be set before the header
 * or body is built.
 */
using System.Security.Cryptography;
using System.Text;

namespace ZRQ.Tests;

public sealed class RequestTests : SdkTest
{
    /// <summary>
    /// Reading this also asserts that exactly one request arrived, so a retry or a followed
    /// redirect would fail the test.
    /// </summary>
    private ReceivedRequest Received => Assert.Single(Peer.Requests);

    [Fact]
    public async Task A_get_encodes_its_query_and_has_no_content_type()
    {
        // A null parameter is left out. In "p &q" the ampersand becomes %26, as it would otherwise
        // start a new parameter.
        var result = await Send(Request("accounts/x").AddParameterToPath("a", "1").AddParameterToPath("none", null).AddParameterToPath("b", "p &q"));

        Assert.Equal((true, "r1"), (result.Success, result.RequestId));
        Assert.Equal("GET /accounts/x?a=1&b=p%20%26q", Received.Line);
        Assert.Equal("v2", Received.Headers["X-ZRQ-Error-Version"]);
        Assert.DoesNotContain("Content-Type", Received.Headers.Keys);
    }

    [Theory]
    [InlineData(HTTP.RESTMethod.POST, null, "application/json")]
    [InlineData(HTTP.RESTMethod.PUT, "{\"a\":\"é\"}", "application/json")]
    [InlineData(HTTP.RESTMethod.DELETE, null, null)]
    public async Task Sends_the_method_and_body(HTTP.RESTMethod method, string? body, string? contentType)
    {
        // The "/v2" in the expected line comes from the telemetry address, and the slashes around
        // "events" must not be doubled. A POST without a body still declares JSON, but a DELETE
        // does not.
        var request = Request("/events/").SetHostType(HostType.Telemetry).AddNamespaceToPath().SetRestMethod(method);
        if (body is not null) request.SetBody(body);

        await request.Send();

        Assert.Equal($"{method} /v2/events/vantor", Received.Line);
        Assert.Equal((body ?? "", contentType), (Encoding.UTF8.GetString(Received.Body), Received.Headers.GetValueOrDefault("Content-Type")));
    }

    /// <summary>
    /// Escaping turns "../a?b#c" into one harmless segment. It cannot help with "..", because dots
    /// are not escaped and URL parsers resolve such a segment, so that value is refused, as is an
    /// empty one.
    /// </summary>
    [Theory]
    [InlineData("PP 1", "GET /status/PP%201")]
    [InlineData("../a?b#c", "GET /status/..%2Fa%3Fb%23c")]
    [InlineData("..", null)]
    [InlineData("", null)]
    public async Task An_untrusted_segment_cannot_change_the_route(string value, string? expected)
    {
        var result = await Send(Request("status").AddSegmentToPath(value));

        Assert.Equal((expected is not null, expected), (result.Success, Peer.Requests.SingleOrDefault()?.Line));
    }

    [Fact]
    public async Task An_update_replaces_the_default_headers_and_keeps_the_error_version()
    {
        Online.UpdateConfig(new Config { DefaultHeaders = new() { ["X-Old"] = "1" } });
        Online.UpdateConfig(new Config { DefaultHeaders = new() { ["X-New"] = "2" } });
        // This update names no default headers, so it must leave X-New in place; only an update
        // that has headers replaces the set.
        Online.UpdateConfig(new Config { GameVersion = "1.0" });

        await Online.HTTP.GET(Peer.Url, null);

        Assert.Equal(("2", "v2"), (Received.Headers["X-New"], Received.Headers["X-ZRQ-Error-Version"]));
        Assert.DoesNotContain("X-Old", Received.Headers.Keys);
    }

    /// <summary>
    /// Two limits apply, one per request and one for the layer. The first case lets the request's 1
    /// second end the wait well before 3600. In the second the request sets 0, and the layer's 1
    /// second ends it.
    /// </summary>
    [Theory]
    [InlineData(1, 3600)]
    [InlineData(0, 1)]
    public async Task A_silent_server_gives_a_timeout(int requestSeconds, int layerSeconds)
    {
        Peer.NeverRespond();
        Online.HTTP.SetTimeoutREST(layerSeconds);
        var request = Request();
        request.GetRequest().Timeout = requestSeconds;

        AssertFails(Error.InvalidNetworkResponse.TaskTimeoutError, await Send(request));
    }

    [Fact]
    public async Task A_stopped_server_gives_a_request_error()
    {
        var request = Request();
        // Once the server is gone its port refuses connections, which must be told apart from a
        // server that is merely slow.
        Peer.Dispose();

        AssertFails(Error.InvalidNetworkResponse.HttpRequestError, await Send(request));
    }

    /// <summary>
    /// The cases are plain HTTP to a host that is not loopback, a scheme other than HTTP, and text
    /// that is no absolute address. With HostType.None the text is the whole address. Peer shows
    /// that plain HTTP to loopback is accepted.
    /// </summary>
    [Theory]
    [InlineData("http://example.invalid/save")]
    [InlineData("file:///etc/passwd")]
    [InlineData("not a url")]
    public async Task Refuses_unsafe_urls(string url) =>
        AssertFails(Error.InvalidNetworkResponse.NetworkSendError, await Send(Request(url).SetHostType(HostType.None)));

    [Fact]
    public async Task A_header_value_cannot_inject_another_header()
    {
        // The line break would end the Authorization header and make X-Admin a header of its own.
        // The error must not quote the value either, so the log is searched for it.
        AssertFails(Error.InvalidNetworkResponse.NetworkSendError, await Send(Request().SetAuthHeader("secret\r\nX-Admin: 1")));
        Assert.Empty(Peer.Requests);
        Assert.DoesNotContain("secret", LogText);
    }

    [Fact]
    public async Task A_redirect_is_returned_and_not_followed()
    {
        Peer.Respond = http =>
        {
            // A header with several values keeps only its first in the response's dictionary.
            http.Response.Headers["X-Many"] = new[] { "first", "second" };
            http.Response.Redirect("/elsewhere");
            return Task.CompletedTask;
        };

        var response = await Request().Send();

        Assert.Equal((302, "first"), (response.StatusCode, response.Headers["X-Many"]));
        Assert.Single(Peer.Requests);
    }

    [Fact]
    public async Task Secrets_reach_the_server_but_not_the_log()
    {
        // The word "secret" is placed in the reply's cookie and body and in the request's query,
        // body, credentials and cookie header, so one search of the log covers them all. The
        // lower-case "cookie" also checks that header names are matched without regard to case.
        Peer.Respond = http =>
        {
            http.Response.Headers.SetCookie = "id=secret";
            return http.Response.Body.WriteAsync("secret"u8.ToArray()).AsTask();
        };

        await Request(Peer.Url + "/file?key=secret").SetHostType(HostType.None).SetRestMethod(HTTP.RESTMethod.PUT).SetBody("secret")
            .SetAuthHeader(new Credential.ThirdParty.XboxLive("secret-token", "secret-signature"))
            .AddHeader("cookie", "id=secret").AddHeader("X-Plain", "visible").Send();

        Assert.Equal("PUT /file?key=secret", Received.Line);
        Assert.Equal(("secret-token", "secret-signature"), (Received.Headers["Authorization"], Received.Headers["Signature"]));
        // These two entries prove that the request was logged, without its query; otherwise an
        // empty log would pass the last check.
        Assert.Contains("X-Plain : visible", LogText);
        Assert.Contains($"PUT {Peer.Url}/file", LogText);
        Assert.DoesNotContain("secret", LogText);
    }

    [Fact]
    public async Task Each_credential_has_its_authorization_header()
    {
        // The expected hash is the lower-case hex SHA-256 of the password followed by the salt,
        // worked out here independently of the SDK.
        var hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes("abc" + Salt)));
        // Credentials without a token of their own take it from this session: SessionToken() sends
        // S1 and RefreshToken("") sends R1, while an explicit S2 wins. A Shadow needs both id and
        // type; given only "d", it sends the device's own pair.
        Online.Cache.Session.SetSession("S1", "R1", TrustLevel.Level.Full, "vantor");
        (Credential? Credential, string? Header)[] cases =
        [
            (new Credential.EmailAndPassword("zoë@a.test", "abc"), $$$"""{"email_login":{"email":"zoë@a.test","hash":"{{{hash}}}"}}"""),
            (new Credential.SessionToken(), """{"session":{"token":"S1"}}"""),
            (new Credential.SessionToken("S2"), """{"session":{"token":"S2"}}"""),
            (new Credential.RefreshToken(""), """{"renewal":{"token":"R1"}}"""),
            (new Credential.Shadow("d", "t"), """{"shadow":{"device_id":"d","id_type":"t","namespace":"vantor"}}"""),
            (new Credential.Shadow("d"), """{"shadow":{"device_id":"dev-1","id_type":"android_handheld","namespace":"vantor"}}"""),
            (new Credential.ThirdParty.PSN("c", 7), """{"psn":{"code":"c","redirect_uri":"game://psn","issuer":"7"}}"""),
            (new Credential.ThirdParty.NintendoAccount("n"), """{"nintendo":{"token":"n"}}"""),
            (null, null),
        ];

        // Requests are awaited one by one, so the queue has the order of the cases and can be
        // compared as a sequence. The null credential adds no header.
        foreach (var (credential, _) in cases) await Request().SetAuthHeader(credential).Send();

        Assert.Equal(cases.Select(entry => entry.Header), Peer.Requests.Select(request => request.Headers.GetValueOrDefault("Authorization")));
    }

    [Fact]
    public void Each_credential_has_its_body()
    {
        // The configured pair takes the place of the device's own when a Shadow is created without
        // arguments.
        Online.UpdateConfig(new Config { Shadow = { Credential = new("configured", "t") } });

        Assert.Equal("""{"shadow":{"device_id":"configured","id_type":"t","namespace":"vantor"}}""", BodyOf(Request().SetBody(new Credential.Shadow())));
        Assert.Equal("""{"code":"c","redirect_uri":"game://psn","issuer":"7"}""", BodyOf(Request().SetBody(new Credential.ThirdParty.PSN("c", 7))));
        Assert.Equal("""{"xsts_token":"t","xsts_signature":"s"}""", BodyOf(Request().SetBody(new Credential.ThirdParty.XboxLive("t", "s"))));
        Assert.Equal("""{"token":"n"}""", BodyOf(Request().SetBody(new Credential.ThirdParty.NintendoAccount("n"))));
        // An email credential has no body form, so the password does not end up there.
        Assert.Null(Request().SetBody(new Credential.EmailAndPassword("a", "password")).GetRequest().Body);

        static string BodyOf(_RequestBuilder request) => Encoding.UTF8.GetString(request.GetRequest().Body ?? []);
    }

    [Fact]
    public void Without_a_token_there_is_no_authorization_header() => Assert.Empty(Request().SetAuthHeader().GetRequest().Headers);

    [Fact]
    public async Task Incomplete_console_credentials_fail_without_a_request()
    {
        // XboxLive has its token but lacks the signature, so a partly filled credential must fail
        // like an empty one.
        Credential[] credentials = [new Credential.ThirdParty.PSN(), new Credential.ThirdParty.XboxLive("t"), new Credential.ThirdParty.NintendoAccount()];

        foreach (var credential in credentials)
            AssertFails(Error.InternalError.ThirdPartyException, await Send(Request().SetAuthHeader(credential)));

        Assert.Empty(Peer.Requests);
    }

    [Fact]
    public async Task Without_a_salt_no_password_hash_is_sent()
    {
        // These backend settings leave out PasswordSalt, without which the hash cannot be made.
        var context = Create(backend: new() { Sandbox = new(Peer.Url, Peer.Url + "/v2") });

        var response = await new _RequestBuilder(context).SetAuthHeader(new Credential.EmailAndPassword("a", "b")).Send();

        // The peer received nothing, so this status was made by the SDK and not by a server.
        Assert.Equal(418, response.StatusCode);
        Assert.Contains("salt", Assert.Single(Log));
        Assert.Empty(Peer.Requests);
    }

    /// <summary>
    /// The platform's names differ from the enum's: "LimitedWrite" is Refresh and "Maximum" is
    /// Full. Both directions are checked, since renaming an enum member must not change the text
    /// exchanged.
    /// </summary>
    [Theory]
    [InlineData("LimitedWrite", TrustLevel.Level.Refresh)]
    [InlineData("Maximum", TrustLevel.Level.Full)]
    [InlineData("Undefined", TrustLevel.Level.Undefined)]
    public void Trust_levels_use_the_platforms_names(string name, TrustLevel.Level level) =>
        Assert.Equal((level, name), (TrustLevel.GetTrustLevel(name), TrustLevel.GetTrustLevel(level)));
}
