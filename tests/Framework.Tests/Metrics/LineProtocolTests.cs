using System.Net;
using System.Net.Sockets;
using System.Text;
using Korvex.Library.Metrics.Helpers;
using Korvex.Library.Metrics.InfluxDB.Http;
using Korvex.Library.Metrics.InfluxDB.Udp;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Metrics;

public sealed class LineProtocolTests
{
    private readonly RecordingLogger _logger = new();

    private InfluxDBPayloadGeneratorHTTP Generator => new(decorator: null, _logger);

    [Theory]
    [InlineData(7, "7i")]
    [InlineData(-7L, "-7i")]
    [InlineData((byte)7, "7")]
    [InlineData(66.6, "66.6")]
    [InlineData(1 / 3f, "0.3333333")]
    [InlineData(true, "True")]
    [InlineData('c', "\"c\"")]
    [InlineData("a \"b\"\\\r\nc", """ "a \"b\"\\ c" """)]
    public void Writes_each_kind_of_field(object value, string expected) =>
        Assert.Equal($"m f={expected.Trim()} 5\n", Generator.GeneratePayload("m", [], new() { ["f"] = value }, 5));

    [Theory]
    [InlineData(null)]
    [InlineData(double.PositiveInfinity)]
    [InlineData(float.NaN)]
    [InlineData(ulong.MaxValue)]
    public void Leaves_out_fields_that_the_database_would_refuse(object? value)
    {
        Assert.Equal("m a=1i 5\n", Generator.GeneratePayload("m", [], new() { ["a"] = 1, ["f"] = value }, 5));
        Assert.Equal("", Generator.GeneratePayload("m", [], new() { ["f"] = value }, 5));
    }

    [Theory]
    [InlineData("a b,c=d", @"a\ b\,c\=d")]
    [InlineData("a\nevil f=1", @"a\ evil\ f\=1")]
    [InlineData(@"end\", "end/")]
    [InlineData("", "None")]
    public void A_tag_value_cannot_break_the_line(string value, string expected) =>
        Assert.Equal($"m,t={expected},u=x f=1i 5\n", Generator.GeneratePayload("m", new() { ["t"] = value, ["u"] = "x" }, new() { ["f"] = 1 }, 5));

    // The expected token was computed with Python's hmac and base64 modules.
    [Fact]
    public void Signs_a_token_that_other_implementations_accept() => Assert.Equal(
        "eyJhbGciOiJIUzI1NiIsInR5cCI6IkpXVCJ9.eyJ1c2VybmFtZSI6ImNsaWVudCIsImV4cCI6MX0.piuuiZOwmWLQOC5OzeaXY0FvTo2tGH7qLQ98-lB6S3k",
        JsonWebTokenGenerator.Encode("""{"username":"client","exp":1}""", "key", HashAlgorithm.HS256));

    [Fact]
    public async Task Udp_sends_one_line_per_field_and_skips_empty_entries()
    {
        using var listener = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        using var sender = new InfluxDBDataSenderUDP("127.0.0.1", ((IPEndPoint)listener.Client.LocalEndPoint!).Port, _logger);
        var lines = new InfluxDBPayloadGeneratorUDP(decorator: null, _logger)
            .GeneratePayload("game.AREA", new() { ["AREA"] = "meta" }, new() { ["a"] = 1, ["b"] = 0.5 }, 5);

        Assert.False(sender.SendPayload([""], -1));
        Assert.True(sender.SendPayload([lines, null, "beyond the count"], 2));

        var datagram = await listener.ReceiveAsync(TestContext.Current.CancellationToken);
        Assert.Equal("game.meta.a 1 5\ngame.meta.b 0.5 5\n\n", Encoding.UTF8.GetString(datagram.Buffer));
        Assert.Contains(_logger.Lines, static line => line.Contains("Unable to send payload 1 in payloadSet"));
    }
}
