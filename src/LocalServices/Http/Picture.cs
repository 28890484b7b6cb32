namespace Korvex.LocalServices.Http;

/// <summary>An answer that is a JPEG and no record.</summary>
internal sealed record Picture(byte[] Data);
