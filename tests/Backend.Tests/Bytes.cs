namespace Nimbral.Tests;

/// <summary>Bytes as tests write them down: two digits each, parted by blanks.</summary>
internal static class Bytes
{
    public static byte[] Of(string text) => Convert.FromHexString(text.Replace(" ", ""));

    public static string ToText(byte[] bytes) => string.Join(' ', bytes.Select(value => value.ToString("x2")));
}
