/*
 * Turns a page into tidy single-line paragraphs: Read strips markup by regular expressions in a
 * fixed order, splits at line ends and keeps the lines that Tidy does not leave empty.
 */
using System.Net;
using System.Text;
using System.Text.RegularExpressions;

namespace Korvex.Engine.Ui;

/// <summary>Extracts the paragraphs of plain text from a web page, dropping scripts, styles and markup.</summary>
internal static partial class PageText
{
    public static List<string> Read(string page, bool isMarkup)
    {
        if (isMarkup)
        {
            page = Hidden().Replace(page, " ");
            // Line breaks in the source do not separate paragraphs, so they vanish before LineEnd
            // inserts the real ones.
            page = Spaces().Replace(page, " ");
            page = LineEnd().Replace(page, "\n");
            // Decoding comes last; otherwise escaped angle brackets in the text would be removed
            // as a tag.
            page = WebUtility.HtmlDecode(AnyTag().Replace(page, ""));
        }

        var paragraphs = new List<string>();
        foreach (var line in page.ReplaceLineEndings("\n").Split('\n'))
            if (Tidy(line) is { Length: > 0 } text) paragraphs.Add(text);
        return paragraphs;
    }

    /// <summary>
    /// Runs of spaces become one, with none at either end.
    /// </summary>
    private static string Tidy(string line)
    {
        var text = new StringBuilder(line.Length);
        foreach (var c in line)
            if (!char.IsControl(c) && (!char.IsWhiteSpace(c) || (text.Length > 0 && text[^1] != ' ')))
                text.Append(char.IsWhiteSpace(c) ? ' ' : c);
        return text.ToString().TrimEnd();
    }

    /// <summary>
    /// The \1 ends a block at its own closing tag; \b keeps "head" from matching "header".
    /// </summary>
    [GeneratedRegex(@"<!--.*?-->|<(script|style|head|noscript|template|svg)\b.*?</\1\s*>", RegexOptions.Singleline | RegexOptions.IgnoreCase)]
    private static partial Regex Hidden();

    [GeneratedRegex(@"\s+")]
    private static partial Regex Spaces();

    [GeneratedRegex(@"<(br|hr|/?(p|div|li|ul|ol|h[1-6]|tr|table|section|article|header|footer|blockquote|dd|dt|pre|body))\b[^>]*>", RegexOptions.IgnoreCase)]
    private static partial Regex LineEnd();

    [GeneratedRegex(@"<[^>]*>")]
    private static partial Regex AnyTag();
}
