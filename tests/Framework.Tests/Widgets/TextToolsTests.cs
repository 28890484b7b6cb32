/*
 * Exercises the label helpers for localisation, formatting, font fallback and links on one
 * authored scene. The constructor opens that scene from a temporary content folder with an
 * in-memory browser, and the tests find a handler by type and read what its label shows. No text
 * service is bound at the start, which lets one test bind it late. Another test leaves the running
 * scene alone and checks the content folder itself.
 */
using Korvex.Engine;
using Korvex.Engine.Content;
using Korvex.Engine.Devices;
using Korvex.Library.Localization;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.TextTools;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Widgets;

public sealed class TextToolsTests : IDisposable
{
    /// <summary>
    /// The spaces around the second id are deliberate: the id has to be trimmed before it is looked
    /// up, otherwise the label would not read exactly SECOND.
    /// </summary>
    private const string Scene = """
        objects:
        - name: Screen
          rect: fill
          components: [Canvas, GraphicRaycaster]
          children:
          - name: Hint
            components:
            - { type: RichLabel, _text: authored, _isHit: false }
            - { type: LocaHandler, _locaIdent: first }
            - { type: LocaIdentSwitcher, _idents: [first, " second "] }
          - name: Count
            components: [{ type: RichLabel, _isHit: false }, { type: TextFormatHandler, _formattedString: "{text} of {text}" }]
          - name: Player
            components: [{ type: PlainLabel, _isHit: false }, { type: DynamicTextFallbackHandler, _fallbackText: { at: Fallback } }]
            children: [{ name: Fallback, components: [{ type: PlainLabel, _isHit: false }] }]
          - name: Link
            rect: { size: [600, 60] }
            components: [{ type: RichLabel, _alignment: Center }, HyperlinkHandler]
        """;

    private readonly ContentFolder _content = new(("First.scene", Scene), ("Second.scene", "objects: []"));
    private readonly MemoryBrowser _browser = new();
    private readonly TestHost _test;

    public TextToolsTests()
    {
        // Makes sure the assembly of the handlers is loaded before the host opens the scene, which
        // names them only as text.
        _ = typeof(LocaHandler);
        _test = new TestHost(change: s => s with { Scenes = null, Catalogue = ContentCatalogue.Read(_content.Path, _content.Problems), Browser = _browser });
    }

    /// <summary>
    /// The host goes first, since it was opened on the content of the folder.
    /// </summary>
    public void Dispose()
    {
        _test.Dispose();
        _content.Dispose();
    }

    [Fact]
    public void A_label_waits_for_the_texts_even_while_hidden_and_steps_through_ids_without_wrapping()
    {
        var switcher = Find.First<LocaIdentSwitcher>()!;
        // Without a text service the label has to keep its authored text over several frames.
        _test.Run(3);
        Assert.Equal("authored", _test.Ui.TextOf("Hint"));

        // The service arrives while the label is inactive, so the handler must still pick it up by
        // the time the label is shown again.
        switcher.Owner.SetActive(false);
        QuendelContainer.Bind<ILocaService>(new UpperCaseTexts());
        _test.Run();
        switcher.Owner.SetActive(true);
        _test.Run();
        // The first id is already current, so stepping back has to stay there instead of wrapping
        // to the last.
        switcher.PreviousIdent();
        Assert.Equal("FIRST", _test.Ui.TextOf("Hint"));

        // The first call reaches the last id and the second has to stay on it.
        switcher.NextIdent();
        switcher.NextIdent();
        Assert.Equal("SECOND", _test.Ui.TextOf("Hint"));
        switcher.PreviousIdent();
        Assert.Equal("FIRST", _test.Ui.TextOf("Hint"));
    }

    [Fact]
    public void The_content_check_reports_a_missing_text_and_one_that_a_text_id_replaces()
    {
        const string replaced = "content/First.scene(1,1): the text 'authored' of Screen/Hint is never shown: 'first' replaces it";

        Assert.Equal(["content/First.scene(1,1): Screen/Hint: there is no text 'first'", replaced], Check());
        // Supplying the text removes only the first problem. The authored text is still hidden
        // behind the id, so that report stays.
        _content.Write("English.texts", "first: Erstens");
        Assert.Equal([replaced], Check());

        // Reads the catalogue anew on each call, so the second check sees the file written in
        // between.
        IEnumerable<string> Check()
        {
            var problems = new ContentProblems();
            return new ContentCheck(ContentCatalogue.Read(_content.Path, problems)).Run().Select(static problem => problem.ToString());
        }
    }

    [Fact]
    public void A_format_replaces_every_tag_once()
    {
        // The inserted value contains the tag itself. Both authored tags are replaced, but the
        // result is not searched again, or the tag within the value would be expanded too.
        Find.First<TextFormatHandler>()!.SetFormattedText("7{text}");

        Assert.Equal("7{text} of 7{text}", _test.Ui.TextOf("Count"));
    }

    [Theory]
    [InlineData("Zoë", false)]
    [InlineData("村", true)]
    public void A_text_that_the_font_lacks_goes_to_the_fallback_label(string text, bool usesFallback)
    {
        var handler = Find.First<DynamicTextFallbackHandler>()!;

        handler.SetText(text);

        // The handler and its main label hold the text in both cases; only the visibility of the
        // fallback label tells them apart.
        Assert.Equal((text, text, usesFallback), (handler.GetText(), _test.Ui.TextOf("Player"), _test.Ui.IsVisible("Fallback")));
    }

    [Theory]
    [InlineData("https://example.org/rules", true)]
    [InlineData("http://example.org/", true)]
    [InlineData("", false)]
    [InlineData("file:///bin/sh", false)]
    [InlineData("/bin/sh", false)]
    [InlineData("--help", false)]
    [InlineData("mailto:someone@example.org", false)]
    public void Only_web_links_reach_the_browser(string link, bool opens)
    {
        var handler = Find.First<HyperlinkHandler>()!;
        var clicks = 0;
        handler.CallbackToTrigger += () => clicks++;
        handler.Text.Text = $"<link=\"{link}\">the rules</link>";

        _test.Ui.Press("Link");
        // The second press hits a text without a link tag and must not raise the callback, so the
        // count stays at 1.
        handler.Text.Text = "no link here";
        _test.Ui.Press("Link");

        // The callback fires for a link of any kind, even one that the browser never receives,
        // such as the empty one.
        Assert.Equal(1, clicks);
        // Compares the normalised form of the opened address, so the web rows are written as that
        // form prints them.
        Assert.Equal(opens ? [link] : [], _browser.Opened.Select(static address => address.AbsoluteUri));
    }

    /// <summary>
    /// Answers with the id in capitals, so the label shows which id was looked up and cannot be
    /// confused with the authored text. It claims to know each id, so no lookup counts as missing.
    /// </summary>
    private sealed class UpperCaseTexts : ILocaService
    {
        /// <summary>
        /// The test binds the service ready for use, so a call to this would be an error and should
        /// fail loudly.
        /// </summary>
        public void Initialize(Library.Logging.ILogger logger, string defaultLanguage, ILocaProvider locaProvider) => throw new NotSupportedException();

        public bool SetLanguage(string language) => false;

        public bool FetchAndSetLanguage(string language) => false;

        public string? GetCurrentLanguage() => null;

        public bool HasLocaID(string? locaID) => true;

        public string Tr(string? locaID) => locaID!.ToUpperInvariant();

        public string Tr(string? locaID, string dummyText) => Tr(locaID);

        public string Tr(string? locaID, IReadOnlyDictionary<string, object> args) => Tr(locaID);

        public string Tr(string? locaID, string dummyText, IReadOnlyDictionary<string, object> args) => Tr(locaID);
    }
}
