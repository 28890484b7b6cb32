using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Protobuf.Attributes;
using Nimbral.Common.User.Metadata;
using ProtoBuf;
using Vantor.Common.Balancing.Model.Structure;

namespace Vantor.Common.User;

/// <summary>The game's public data of a player. Ratings are in hundredths of a star.</summary>
[ProtoContract]
[ProtobufSubtype(1001)]
public sealed class PublicVantorUserMetadata : PublicUserMetadata
{
    [ProtoMember(1)] public int AllTimeRating { get; set; }
    [ProtoMember(2)] public string? Avatar { get; set; }
    [ProtoMember(3)] public long LastSubmission { get; set; }
    [ProtoMember(4)] public long BestRating { get; set; }

    /// <summary>How many submissions reached the top rating.</summary>
    [ProtoMember(5)] public long MaxRatingSubmissions { get; set; }

    [ProtoMember(6)] public long PlacementValue { get; set; }
    [ProtoMember(7)] public long NumberOfSubmissions { get; set; }
    [ProtoMember(8)] public ResourceRef<StructureResource> MostUsedStructure { get; set; }
}
