namespace Korvex.LocalServices.Http;

/// <summary>A handler result that is sent as a JPEG instead of a protobuf message.</summary>
internal sealed record Picture(byte[] Data);
