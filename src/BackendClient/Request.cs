namespace Nimbral.ClientAPI;

/// <summary>Describes a request, independent of the transport.</summary>
public sealed class Request
{
    /// <summary>Relative to the base address, with its query.</summary>
    public required string Path { get; init; }

    public required HttpMethod Method { get; init; }

    public Dictionary<string, string> Headers { get; } = [];

    /// <summary>The record to send; null sends no body.</summary>
    public object? Data { get; init; }
}
