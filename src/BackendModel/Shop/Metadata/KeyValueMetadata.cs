using ProtoBuf;

namespace Nimbral.Common.Shop.Metadata;

/// <summary>Free-form key-value metadata of a catalogue entry. Not used by the game.</summary>
[ProtoContract]
public sealed class KeyValueMetadata
{
    [ProtoMember(1)] public Dictionary<string, string>? Data { get; set; }
}
