using Newtonsoft.Json;
using Nimbral.Common.Balancing;
using Nimbral.Common.Caldor;

namespace Korvex.LocalServices.Balancing;

/// <summary>Reads server-only content files, in the same format as the balancing records.</summary>
internal static class ContentFile
{
    private static readonly JsonSerializer _serializer = JsonSerializer.Create(new JsonSerializerSettings
    {
        Converters = [ResourceRefConverter.Instance],
        MissingMemberHandling = MissingMemberHandling.Error,
    });

    /// <exception cref="InvalidDataException">The file is invalid; the message names it and the error.</exception>
    public static T Read<T>(string path)
    {
        try
        {
            return new CaldorResourceReader().ReadFile(path).Data.ToObject<T>(_serializer)!;
        }
        catch (Exception e) when (e is JsonException or FormatException or OverflowException)
        {
            throw new InvalidDataException($"{path}: {e.Message}", e);
        }
    }
}
