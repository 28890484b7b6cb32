using ProtoBuf;

namespace Nimbral.Common.Shop.Metadata;

/// <summary>Free metadata of a catalogue entry as key and value.</summary>
[ProtoContract]
public sealed class KeyValueMetadata
{
    [ProtoMember(1)] public Dictionary<string, string>? Data { get; set; }
}
