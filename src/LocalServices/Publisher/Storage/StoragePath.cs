using System.Text;

namespace Korvex.LocalServices.Publisher.Storage;

/// <summary>
/// The canonical form of a key or a file's path: percent-encoded only where a relative URI requires it. A path that a listing returns
/// is therefore valid in the next request, and a key means the same in a body as in a URL.
/// </summary>
internal static class StoragePath
{
    private const int MaxLength = 256;
    private const string Punctuation = "-._~!$&'()*+,;=@/";

    public static string FromRoute(PublisherCall call) => Encode(call.Values["path"]);

    public static string FromBody(JsonInput entry) => Encode(Uri.UnescapeDataString(entry.Text("path", 9 * MaxLength)));

    private static string Encode(string decoded)
    {
        if (decoded.Length > MaxLength) throw PublisherException.InvalidInput("invalid-length", $"A path has at most {MaxLength} characters");
        if (decoded.Any(char.IsControl) || decoded.Split('/', '\\').Any(static segment => segment is "" or "." or ".."))
            throw PublisherException.InvalidInput("invalid-format", "A path must not contain control characters, empty segments or dot segments");

        var path = new StringBuilder();
        var isFirstSegment = true;
        foreach (var rune in decoded.EnumerateRunes())
        {
            var text = rune.ToString();
            isFirstSegment &= text != "/";

            // A colon in the first segment would read as the end of a scheme.
            var isLiteral = rune.IsAscii
                ? Rune.IsLetterOrDigit(rune) || Punctuation.Contains(text[0]) || (text == ":" && !isFirstSegment)
                : rune.Value is (>= 0xA0 and < 0x200E) or (> 0x200F and < 0x202A) or (> 0x202E and <= 0xD7FF) or (>= 0xF900 and <= 0xFDCF)
                    or (>= 0xFDF0 and <= 0xFFEF) or > 0xFFFF;
            path.Append(isLiteral ? text : Uri.EscapeDataString(text));
        }

        return path.ToString();
    }
}
