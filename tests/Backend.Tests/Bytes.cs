namespace Nimbral.Tests;

/// <summary>Converts between bytes and space-separated hex, as the tests write them.</summary>
internal static class Bytes
{
    public static byte[] Of(string text) => Convert.FromHexString(text.Replace(" ", ""));

    public static string ToText(byte[] bytes) => string.Join(' ', bytes.Select(value => value.ToString("x2")));
}
