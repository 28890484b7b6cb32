/*
 * Tests the endpoint that takes gzip-compressed metric lines with a signed token and stores them
 * in the metrics table. Token and Gzip build valid input, Post sends it to the address the running
 * host reports, and the tests compare the reply with the rows in the table. A batch counts as a
 * whole: one bad line keeps the good ones out as well.
 */
using System.Buffers.Text;
using System.IO.Compression;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;

namespace Nimbral.Tests.Server;

public sealed class MetricsEndpointTests
{
    private const string Write = "/write?db=client_metrics&precision=ms";
    /// <summary>
    /// One line with the harder parts of the syntax: an escaped space in a tag, an integer, a
    /// string with escaped quotes, an exponent, a boolean and a time in milliseconds.
    /// </summary>
    private const string Line = """m,t=a\ b n=1i,s="x \" y",f=1E-05,b=True 1700000000000""";

    private static readonly HttpClient _http = new();

    [Fact]
    public async Task Stores_a_batch_and_keeps_only_the_newest_lines()
    {
        // Port 0 lets the system choose a free port, so tests can run side by side.
        await using var server = await TestServer.Start(metricsPort: 0);

        // Blank lines are skipped, so two rows are expected.
        Assert.Equal(204, (await Post(server, Write, Gzip($"{Line}\n\n{Line}\n\n"), Token(server))).Status);
        Assert.Equal(2, server.Query("SELECT count(*) FROM metrics"));

        // 2 + 99,999 lines are one more than the 100,000 that are kept, so only the oldest row
        // goes and one of the first two remains.
        await Post(server, Write, Gzip(string.Concat(Enumerable.Repeat("m n=2\n", 99_999))), Token(server));
        Assert.Equal(100_000, server.Query("SELECT count(*) FROM metrics"));
        Assert.Equal(1, server.Query("SELECT count(*) FROM metrics WHERE line <> 'm n=2'"));
    }

    [Fact]
    public async Task Refuses_bad_requests_and_stores_nothing_of_them()
    {
        await using var server = await TestServer.Start(metricsPort: 0);
        var good = Gzip(Line);

        // Besides malformed tokens: a wrong key, a wrong user and a token that expired a second
        // ago.
        foreach (var token in (string[])["", "a.b.c", "a.b.!", Token(server, key: "wrong"), Token(server, user: "admin"), Token(server, seconds: -1)])
            await Expect(401, "authorization", Write, good, token);
        await Expect(404, "database", "/write?db=other", good);
        await Expect(404, "not found", "/query", good);
        // 9 MiB of newlines compress to very little, so the limit has to apply to the unpacked
        // size.
        await Expect(413, "too large", Write, Gzip(new string('\n', 9 << 20)));
        foreach (var bad in (string[])["m", "m,t= n=1", "m n=", "m n=Infinity", "m n=NaN", "m n=1.5i", "m s=\"open", "m n=1 soon", "m n=1,", "m\\"])
            await Expect(400, "line 3", Write, Gzip($"{Line}\n\n{bad}\n"));

        // Tries every shortened form of a valid body, from nothing up to one byte less than the
        // whole.
        for (var length = 0; length < good.Length; length++) await Expect(400, "gzip", Write, good[..length]);
        // The fixed seed makes a failure repeatable.
        var random = new Random(1);
        for (var i = 0; i < 40; i++)
        {
            var noise = new byte[random.Next(20, 200)];
            random.NextBytes(noise);
            // Even rounds send raw noise that fails at unpacking; odd ones pack it properly, so
            // that it reaches the line parser.
            await Expect(400, "error", Write, i % 2 == 0 ? noise : Gzip(Encoding.Latin1.GetString(noise)));
        }

        Assert.Equal(0, server.Query("SELECT count(*) FROM metrics"));

        // Without a token argument a valid one is used, so that only the part under test is wrong.
        async Task Expect(int status, string text, string path, byte[] body, string? token = null)
        {
            var reply = await Post(server, path, body, token ?? Token(server));
            Assert.Equal(status, reply.Status);
            Assert.Contains(text, reply.Body);
        }
    }

    [Fact]
    public async Task When_the_port_is_taken_the_other_services_run_without_metrics()
    {
        // Holds the port for the whole test, so the metrics endpoint cannot bind it.
        using var other = new TcpListener(IPAddress.Loopback, 0);
        other.Start();

        await using var server = await TestServer.Start(metricsPort: ((IPEndPoint)other.LocalEndpoint).Port);

        await server.NewPlayer();
        Assert.DoesNotContain("metrics.address", server.Host.Settings.Values);
    }

    private static async Task<(int Status, string Body)> Post(TestServer server, string path, byte[] body, string token)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, server.Host.Settings.Values["metrics.address"] + path);
        // Skipping validation lets malformed tokens reach the server instead of failing in the
        // client.
        request.Headers.TryAddWithoutValidation("Authorization", $"Bearer {token}");
        request.Content = new ByteArrayContent(body) { Headers = { ContentEncoding = { "gzip" } } };
        using var response = await _http.SendAsync(request);
        return ((int)response.StatusCode, await response.Content.ReadAsStringAsync());
    }

    /// <summary>
    /// Builds a JSON Web Token signed with HMAC-SHA256. The expiry counts from the server's test
    /// clock, not real time; negative seconds give an expired token. The signature covers the
    /// encoded header and claims, so these must be finished first.
    /// </summary>
    private static string Token(TestServer server, string? key = null, string user = "client", int seconds = 5)
    {
        var claims = $$"""{"username":"{{user}}","exp":{{server.Clock.Now.ToUnixTimeSeconds() + seconds}}}""";
        var content = $"{Base64Url.EncodeToString("""{"alg":"HS256"}"""u8)}.{Base64Url.EncodeToString(Encoding.UTF8.GetBytes(claims))}";
        var secret = Encoding.UTF8.GetBytes(key ?? server.Host.Settings.Values["metrics.sharedKey"]);
        return $"{content}.{Base64Url.EncodeToString(HMACSHA256.HashData(secret, Encoding.UTF8.GetBytes(content)))}";
    }

    private static byte[] Gzip(string text)
    {
        using var packed = new MemoryStream();
        // The inner using closes the gzip stream before the bytes are taken; otherwise its last
        // block and trailer would be missing.
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest)) gzip.Write(Encoding.UTF8.GetBytes(text));
        return packed.ToArray();
    }
}
