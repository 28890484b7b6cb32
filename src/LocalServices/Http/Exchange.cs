namespace Korvex.LocalServices.Http;

/// <summary>A recorded request and its response, for tests.</summary>
/// <param name="Path">The raw path, including the query string.</param>
public sealed record Exchange(
    string Method, string Path, IReadOnlyDictionary<string, string> Headers, byte[] Body, int Status, byte[] ResponseBody);
