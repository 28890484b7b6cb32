/*
 * Checks how markup in a text turns into styled runs. Describe reads a text and writes its runs
 * back as one string, with styled ones as [characters|style], so each case is a pair of strings.
 */
using Korvex.Engine.Ui;

namespace Korvex.Engine.Tests.Ui;

public sealed class MarkupTests
{
    /// <summary>
    /// Tags may close out of order, as the colour does inside the bold. Unknown tags, bad values
    /// and closing tags without an opening one stay visible text.
    /// </summary>
    [Theory]
    [InlineData("<b>Loud</b> and <u>clear</u>", "[Loud|Bold] and [clear|Underline]")]
    [InlineData("12<size=85%> / 500", "12[ / 500|85%]")]
    [InlineData("<color=#FF0000>a<b>b</color>c</b>", "[a|#FF0000FF][b|Bold #FF0000FF][c|Bold]")]
    [InlineData("one<br>two", "one\ntwo")]
    [InlineData("<link=\"id\">here</link>!", "[here|->id]!")]
    [InlineData("<i>x</i> <blink>", "<i>x</i> <blink>")]
    [InlineData("1 < 2 <b", "1 < 2 <b")]
    [InlineData("<<b>x</b>", "<[x|Bold]")]
    [InlineData("<color=red>a</color>", "<color=red>a</color>")]
    [InlineData("<size=0%>a</b>", "<size=0%>a</b>")]
    public void Known_tags_style_and_everything_else_stays_text(string text, string expected) => Assert.Equal(expected, Describe(text));

    /// <summary>
    /// The name sits inside a colour, so an unescaped closing tag would end that colour early and
    /// split the run.
    /// </summary>
    [Theory]
    [InlineData("<b>Max</b>")]
    [InlineData("<size=1000%>")]
    [InlineData("</color><link=\"x\">")]
    public void Escaped_player_names_display_unchanged_and_open_no_tag(string name) =>
        Assert.Equal("[" + name + "|#112233FF]", Describe("<color=#112233>" + Markup.Escape(name) + "</color>"));

    private static string Describe(string text)
    {
        var styled = new StyledText();
        Markup.Read(text, FontStyles.Normal, styled);
        return string.Concat(styled.Runs.Select(run =>
        {
            var (flags, scale, color, link) = run.Style;
            // Spaces are removed because some cultures write 85 % and others 85%. A negative link
            // index means no link.
            string?[] said = [flags == 0 ? null : flags.ToString(), scale == 1 ? null : $"{scale:P0}".Replace(" ", ""), color?.ToString(),
                link < 0 ? null : "->" + styled.Links[link]];
            var chars = styled.Chars[run.Start..run.End].ToString();
            var style = string.Join(" ", said.Where(s => s is not null));
            return style.Length == 0 ? chars : $"[{chars}|{style}]";
        }));
    }
}
