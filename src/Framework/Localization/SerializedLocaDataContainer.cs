using ProtoBuf;

namespace Korvex.Library.Localization;

/// <summary>The content of a language file.</summary>
[ProtoContract]
public sealed class SerializedLocaDataContainer
{
    [ProtoMember(1)]
    public string LanguageId { get; set; } = "";

    /// <summary>Texts by loca id. A file without texts has no trace of the map, hence the empty one.</summary>
    [ProtoMember(2)]
    public Dictionary<string, string> Texts { get; set; } = [];
}
