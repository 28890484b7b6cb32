namespace Korvex.LocalServices.Http;

/// <summary>One request with its answer, as tests look at it.</summary>
/// <param name="Path">With its query, as it was sent.</param>
public sealed record Exchange(
    string Method, string Path, IReadOnlyDictionary<string, string> Headers, byte[] Body, int Status, byte[] Answer);
