using System.Text;
using Newtonsoft.Json.Linq;

namespace ZRQ.Tests;

public sealed class BadRequestTests : PlatformTest
{
    private const string ValidEvent = """{"timestamp":"2021-06-30T08:05:09Z","event":"e","key_values":[]}""";
    private const string Meta = """ "meta":{"universe":"u","application_session_id":"s"} """;

    private static readonly string[] _routesWithBody =
    [
        "POST accounts", "POST accounts/shadow", "POST accounts/credentials", "POST accounts/password-reset", "POST accounts/merge",
        "PUT accountdetails", "POST telemetry/v2/vantor", "POST profiles",
    ];

    private static readonly string[] _routesWithAuthorization =
    [
        "PUT accounts/sessions/vantor", "GET accounts/sessions/vantor", "DELETE accounts/sessions/vantor", "POST accounts/credentials",
        "POST accounts/merge", "GET accounts/merge/status/1", "GET accountdetails", "PUT accountdetails", "GET accounts/connections/u",
        "PUT accounts/psn/connect", "PUT accounts/psn/disconnect", "GET legal/documents/viewed", "PUT legal/documents/viewed?title=N%201",
        "POST profiles", "GET profiles?namespace=social", "GET achievements/userdata/vantor", "PUT achievements/userdata/vantor",
        "GET storage/blob/v2/list/vantor", "PUT storage/blob/v2/vantor/a", "GET storage/blob/v2/vantor/a", "DELETE storage/blob/v2/vantor/a",
        "GET storage/u/vantor", "GET storage/u/vantor/a", "PUT storage/u/vantor", "DELETE storage/u/vantor", "DELETE storage/u/vantor/a",
    ];

    [Fact]
    public async Task Invalid_bodies_are_rejected_and_change_nothing()
    {
        var session = await Authorization();
        var before = DumpDatabase();
        var noise = new byte[300];
        new Random(1).NextBytes(noise);
        string[] texts =
        [
            "", "null", "[]", "7", "{", "{} {}", "// x", "new X(", "1e99999", new string('[', 5000), new string('9', 5000), new string(' ', 70_000) + "{}",
            """{"email":7,"shadow":[],"meta":"x","city":{}}""",
            """{"email":"\u0000@","password":"","shadow":{"device_id":1},"data":[],"dateOfBirth":"1990-13-01"}""",
            """{'meta':{universe:'u',application_session_id:'s',user_id:NaN},data:[],city:'x'}""",
            $$"""{"city":"{{new string('x', 300)}}"}""",
            $$"""{ {{Meta}},"data":[{{ValidEvent}},{"timestamp":"now"}],"phone":1}""",
            $$"""{ {{Meta}},"data":[{{ValidEvent.Replace("[]", """[{"a":1}]""")}}],"phone":1}""",
        ];

        foreach (var route in _routesWithBody)
        {
            foreach (var body in texts.Select(Encoding.UTF8.GetBytes).Append(noise)) await AssertRejected(route, session, body);
        }

        Assert.Equal(before, DumpDatabase());
    }

    [Fact]
    public async Task Invalid_credentials_are_rejected_and_change_nothing()
    {
        await NewPlayer();
        var before = DumpDatabase();
        string?[] headers =
        [
            null, "Bearer x", "[]", "{}", """{"session":null}""", """{"session":"x"}""", """{"session":{"token":""}}""", """{"session":{"token":"x"}}""",
            """{"renewal":{"token":7}}""", """{"email_login":{"email":"' OR 1=1 --","hash":"x"}}""", """{"shadow":{}}""", """{"admin":{}}""",
        ];

        foreach (var route in _routesWithAuthorization)
        {
            foreach (var header in headers) await AssertRejected(route, header, "{}"u8.ToArray());
        }

        Assert.Equal(before, DumpDatabase());
    }

    [Fact]
    public async Task Unknown_resources_and_requests_from_web_pages_are_rejected()
    {
        var session = await Authorization();
        var before = DumpDatabase();
        string[] routes =
        [
            "PUT ", "GET nothing", "DELETE accounts", "GET legal/documents/other", "GET legal/pages/privacy/..%2F..%2Fservices.db",
            "GET legal/documents/%FF/%0A", "PUT legal/documents/viewed", "PUT legal/documents/viewed?title=unknown",
        ];

        foreach (var route in routes) await AssertRejected(route, session, []);
        await AssertRejected("POST telemetry/v2/vantor", null, Encoding.UTF8.GetBytes($$"""{ {{Meta}},"data":[{{ValidEvent}}]}"""), origin: "https://example.com");

        Assert.Equal(before, DumpDatabase());
    }

    [Fact]
    public async Task Invalid_player_data_is_rejected_whole_and_leaves_no_file()
    {
        var context = await NewPlayer();
        var session = $$"""{"session":{"token":"{{context.InternalContext.Cache.Session.SessionToken}}"} }""";
        Succeeded(await context.DataStorage.KeyValue.Set("kept", "1"));
        var before = DumpDatabase();
        const string pair = """{"path":"a","value":"1"}""";
        const string progress = """{"id":"roads","isAchieved":true,"progress":1}""";
        string[] lists =
        [
            "", "null", "{}", "[", "[null]", "[[]]", "[{}]", new string('[', 5000), $"[{new string(' ', 2 << 20)}]",
            $$"""[{{pair}},{"path":"b","value":7}]""", $$"""[{{pair}},{"path":"b/../c"}]""", $$"""[{{pair}},{"path":"%00"}]""",
            $$"""[{"path":"{{new string('x', 257)}}"}]""", $$"""[{{progress}},{{progress.Replace("true", "\"true\"")}}]""",
            $"[{progress.Replace("1", "2147483648")}]", $"[{progress.Replace("1", "1.5")}]", $"[{progress.Replace("1", new string('9', 40))}]",
        ];
        string[] routes =
        [
            "GET profiles", "GET profiles?namespace=other", "GET achievements/userdata/other", "PUT achievements/userdata/other",
            "GET storage/u/other", "PUT storage/u/other", "DELETE storage/u/other", "DELETE storage/u/vantor/", "DELETE storage/u/vantor/%2F",
            "GET storage/blob/v2/list/other", "PUT storage/blob/v2/other/a", "PUT storage/blob/v2/vantor", "PUT storage/blob/v2/vantor/a?public=maybe",
            "PUT storage/blob/v2/vantor/..%2F..%2Fservices.db", "PUT storage/blob/v2/vantor/a%0A", $"PUT storage/blob/v2/vantor/{new string('x', 257)}",
            "GET storage/blob/public/..%2Fservices.db", "POST storage/blob/v2/vantor/a",
        ];

        foreach (var body in lists.Select(Encoding.UTF8.GetBytes))
        {
            await AssertRejected("PUT storage/u/vantor", session, body);
            await AssertRejected("PUT achievements/userdata/vantor", session, body);
        }

        foreach (var route in routes) await AssertRejected(route, session, "[]"u8.ToArray());
        await AssertRejected("POST profiles", session, """{"username":"Ann","namespace":"other"}"""u8.ToArray());
        await AssertRejected("PUT storage/blob/v2/vantor/a", session, [1], origin: "https://example.com");

        Assert.Equal(before, DumpDatabase());
        Assert.Empty(StoredFiles);
    }

    private async Task<string> Authorization() =>
        $$"""{"session":{"token":"{{(await NewPlayer()).InternalContext.Cache.Session.SessionToken}}"} }""";

    private async Task AssertRejected(string route, string? authorization, byte[] body, string? origin = null)
    {
        var parts = route.Split(' ');
        using var client = new HttpClient();
        using var request = new HttpRequestMessage(new HttpMethod(parts[0]), Address + parts[1]) { Content = new ByteArrayContent(body) };
        if (authorization is not null) request.Headers.TryAddWithoutValidation("Authorization", authorization);
        if (origin is not null) request.Headers.Add("Origin", origin);

        using var response = await client.SendAsync(request);

        var text = await response.Content.ReadAsStringAsync();
        var error = JObject.Parse(text)["error"];
        var subCategory = new Error(error?.Value<string>("category")?.Replace("-", ""), error?.Value<string>("subCategory")?.Replace("-", ""), "", "").SubCategory;
        Assert.True(
            (int)response.StatusCode is >= 400 and < 500 && subCategory is not Error.BaseCategory,
            $"{route} with {authorization} and {Encoding.UTF8.GetString(body.AsSpan(0, Math.Min(body.Length, 200)))}: {text}");
    }
}
