using ProtoBuf;

namespace Korvex.Library.Localization;

/// <summary>The content of a language file.</summary>
[ProtoContract]
public sealed class SerializedLocaDataContainer
{
    [ProtoMember(1)]
    public string LanguageId { get; set; } = "";

    /// <summary>Texts by loca id. Defaults to empty, because an empty dictionary is omitted when serialized.</summary>
    [ProtoMember(2)]
    public Dictionary<string, string> Texts { get; set; } = [];
}
