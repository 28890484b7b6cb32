/*
 * Checks how a web page becomes plain paragraphs and how a panel shows them. PageText.Read is
 * tested directly on markup, while the panel test loads a page from a local server and runs frames
 * until the expected text appears, since loading finishes some time after Load returns.
 */
using Korvex.Engine.Ui;
using Korvex.Testing;

namespace Korvex.Engine.Tests.Ui;

public sealed class WebPageTests
{
    [Theory]
    [InlineData("<html><head><title>x</title></head><body><h1>Terms &amp; rules</h1><p>One\n  <b>two</b><br>three</p><script>if (1<2) evil()</script>", "Terms & rules|One two|three")]
    [InlineData("<p>5 &lt;b&gt; is text</p><!-- hidden <p>no</p> --><ul><li>first<li>second</ul>", "5 <b> is text|first|second")]
    [InlineData("", "")]
    public void A_page_is_read_as_paragraphs(string page, string expected) =>
        Assert.Equal(expected, string.Join('|', PageText.Read(page, isMarkup: true)));

    [Fact]
    public void A_page_is_shown_and_a_failure_names_address_and_reason()
    {
        using var site = new LocalSite(static call =>
        {
            call.Response.ContentType = "text/html; charset=utf-8";
            call.Response.OutputStream.Write("<p>Be kind.</p><p>Build well.</p>"u8);
        });
        WebPagePanel? panel = null;
        using var test = new TestHost(scene =>
        {
            var page = scene.Box(scene.Screen(), "Page", 0, 0, 600, 400);
            scene.Add<VerticalLayout>(page);
            panel = scene.Add<WebPagePanel>(page);
            panel.Paragraph = scene.Add<PlainLabel>(scene.Create("Text", page, new RectTransform()));
        });

        panel!.Load(site.Address);
        test.RunUntil(() => test.Ui.TextOf("Page") == "Be kind. Build well.");
        // Plain http is refused for another machine. The panel then shows the address and the
        // reason in place of the earlier page, whose paragraphs must be gone.
        panel.Load("http://example.com/terms");
        test.RunUntil(() => test.Ui.TextOf("Page") == "http://example.com/terms Only https, or http to this machine, is allowed.");
    }
}
