using Korvex.Library.Compression;
using Korvex.Library.IO;
using Korvex.Library.Localization;
using Korvex.Library.Serializer.Protobuf;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Localization;

public sealed class LocaServiceTests
{
    private static readonly Dictionary<string, object> _noArgs = [];

    private readonly RecordingLogger _logger = new();
    private readonly LocaProvider _provider;
    private readonly LocaService _service;

    public LocaServiceTests()
    {
        var loaders = new Dictionary<string, IDataLoader>
        {
            ["English"] = new LanguageFile("English", new()
            {
                ["hello"] = "Hello",
                ["welcome"] = "{tr:hello}",
                ["words"] = "Say {tr:hello}",
                ["circle"] = "{tr:circle}",
                ["cost"] = "Costs {PRICE} or {2}",
                ["numbered"] = "{0} of {1:F1}",
            }),
            ["Empty"] = new LanguageFile("Empty", []),
            ["German"] = new LanguageFile("Deutsch", new() { ["hello"] = "Hallo" }),
            ["Lost"] = new LanguageFile("Lost", null),
        };
        _provider = new LocaProvider(_logger, loaders, new ZlibGZipCompressor(), new ProtobufSerializer(), new LocaCache());
        _service = new LocaService(_logger, "English", _provider);
        Assert.True(_service.FetchAndSetLanguage("English"));
    }

    [Theory]
    [InlineData("hello", "Hello")]
    [InlineData("welcome", "Hello")]
    [InlineData("words", "{Say hello}")] // a reference must be the whole text
    [InlineData("circle", "{circle}")]
    [InlineData("unknown", "{unknown}")]
    [InlineData(null, "{{null}}")]
    public void Finds_texts_and_falls_back_to_the_id(string? id, string expected) => Assert.Equal(expected, _service.Tr(id));

    [Theory]
    [InlineData("price", "$0.99", "Costs $0.99 or {2}")]
    [InlineData("Price", "{tr:hello}", "Costs Hello or {2}")]
    [InlineData("2", "more", "Costs {PRICE} or more")]
    [InlineData("other", "x", "Costs {PRICE} or {2}")]
    public void Inserts_named_arguments_verbatim(string name, string value, string expected) =>
        Assert.Equal(expected, _service.Tr("cost", new Dictionary<string, object> { [name] = value }));

    [Fact]
    public void A_dummy_text_replaces_a_missing_one()
    {
        Assert.Equal("Dummy {0}", _provider.Tr("English", "unknown", "Dummy {0}", ["x", 2]));
        Assert.Equal(
            "Warn Tr: Loca text not found, return dummy text! Language: 'English', LocaID: 'unknown', Args: 'x, 2'",
            _logger.Lines[^1]);
        Assert.Equal("Dummy", _service.Tr(null, "Dummy", _noArgs));
    }

    [Fact]
    public void Numbered_values_are_formatted()
    {
        Assert.Equal("1 of 2.5", _provider.Tr("English", "numbered", [1, 2.5]));
        Assert.Equal("{0} of {1:F1}", _provider.Tr("English", "numbered", [1]));
        Assert.Single(_logger.Lines, line => line.StartsWith("Error"));
    }

    [Fact]
    public void A_language_without_texts_loads()
    {
        Assert.True(_service.FetchAndSetLanguage("Empty"));
        Assert.Equal("{hello}", _service.Tr("hello"));
    }

    [Theory]
    [InlineData("German", "Error FetchAndSetLanguage: Language is not available! Language: 'German'")]
    [InlineData("Lost", "Error FetchAndSetLanguage: Cannot fetch language 'Lost'")]
    [InlineData("Klingon", "Error FetchAndSetLanguage: Cannot fetch language 'Klingon'")]
    public void An_unavailable_language_keeps_the_current_one(string language, string lastLine)
    {
        Assert.False(_service.FetchAndSetLanguage(language));
        Assert.Equal(lastLine, _logger.Lines[^1]);
        Assert.Equal("Hello", _service.Tr("hello"));
    }

    [Fact]
    public void Refuses_to_work_before_it_is_initialized() =>
        Assert.Throws<InvalidOperationException>(() => new LocaService().Tr("hello"));

    private sealed class LanguageFile(string id, Dictionary<string, string>? texts) : IDataLoader
    {
        public byte[]? GetData() => texts is null
            ? null
            : new GZipCompressor().Compress(
                new ProtobufSerializer().SerializeToBytes(new SerializedLocaDataContainer { LanguageId = id, Texts = texts }));
    }
}
