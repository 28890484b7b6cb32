using Korvex.Vantor.System;

namespace Korvex.Vantor.Tests.Telemetry;

public sealed class ServiceSettingsTests : IDisposable
{
    private static readonly Dictionary<string, string> _local = new()
    {
        ["backend.address"] = "http://127.0.0.1:1/backend/",
        ["metrics.address"] = "http://127.0.0.1:8086",
        ["metrics.sharedKey"] = "local",
        ["store.address"] = "http://127.0.0.1:1/store/",
        ["store.publicKey"] = "local",
    };

    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_named_party_replaces_the_local_one_and_the_others_stay()
    {
        var settings = Read("store:\n  address: https://shop.example/v1\n  publicKey: remote");

        Assert.Equal(new StoreSettings("https://shop.example/v1/", "remote"), settings.Store);
        Assert.Equal("local", settings.Metrics?.SharedKey);
        Assert.Equal(_local["backend.address"], settings.BackendAddress);
    }

    [Theory]
    [InlineData("metrics:\n  address: https://db.example:8086")]
    [InlineData("metrics:")]
    public void A_party_that_lacks_a_key_is_switched_off_instead_of_borrowing_the_local_key(string text)
    {
        Assert.Null(Read(text).Metrics);
        Assert.Single(_host.Log.Lines, static line => line.Text.Contains("'metrics' is switched off"));
    }

    [Theory]
    [InlineData("store:\nsecret:", 2)]
    [InlineData("store:\n  publicKey: a\n  secret: b", 3)]
    [InlineData("store:\n  address: http://shop.example", 2)]
    [InlineData("store:\n  address: /etc/secret", 2)]
    [InlineData("store:\n  address: https://me:secret@shop.example", 2)]
    [InlineData("metrics:\n  address: https://db.example/path", 2)]
    [InlineData("store:\n  publicKey: [secret]", 2)]
    [InlineData("store:\n  publicKey: a\n  publicKey: secret", 3)]
    [InlineData("store:\n  publicKey: \"secret", 2)]
    [InlineData("\nbackend:", 2)]
    [InlineData("secret", 1)]
    public void A_bad_file_is_reported_with_its_line_and_without_its_values(string text, int line)
    {
        var error = Assert.Throws<InvalidDataException>(() => Read(text));

        Assert.Contains($"services.yaml({line}): ", error.Message);
        Assert.DoesNotContain("secret", error.Message);
    }

    [Theory]
    [InlineData("metrics:", false)]
    [InlineData("backend:\n  address: http://localhost:8080", false)]
    [InlineData("backend:\n  address: https://game.example", true)]
    public void Only_a_backend_on_another_machine_needs_a_network(string text, bool isRemote) => Assert.Equal(isRemote, Parse(text).HasRemoteBackend);

    private ServiceSettings Read(string text) => Parse(text).Over(_local);

    private ServiceSettingsFile Parse(string text)
    {
        var folders = _host.Host.Services.Folders;
        File.WriteAllText(folders.InPersistent(ServiceSettingsFile.FileName), text);
        return ServiceSettingsFile.Read(folders);
    }
}
