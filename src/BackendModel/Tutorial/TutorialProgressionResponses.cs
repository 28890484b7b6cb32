using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.DTO;
using ProtoBuf;

namespace Nimbral.Common.Tutorial;

/// <summary>A player's progress, one entry for each tutorial that was begun.</summary>
[ProtoContract]
public sealed class TutorialProgressionsResponse
{
    [ProtoMember(1)] public List<TutorialProgressionDto>? TutorialProgressions { get; set; }
}

/// <summary>A tutorial's progress after a module was marked, with the module's rewards.</summary>
[ProtoContract]
public sealed class MarkTutorialProgressionResponse : IInventoryUpdateResponse
{
    [ProtoMember(1)] public TutorialProgressionDto? TutorialProgression { get; set; }
    [ProtoMember(2)] public InventoryUpdateDTO? InventoryUpdateDTO { get; set; }
}
