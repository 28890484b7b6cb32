using Korvex.Vantor.Utilities.Attributes;
using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.System.Persistence;

/// <summary>A reference from a config to a balancing item, stored as its id. Not used by the game.</summary>
public class ClientItemResource
{
    [ItemResourceGuid]
    public string ItemReferenceGuid = "";

    [NotAuthored]
    private ResourceRef<ItemResource>? _resourceRef;

    /// <summary>Whether an authoring tool offers a list of items instead of a text field.</summary>
    public virtual bool UseClientResourceDropdowns => true;

    /// <summary>Parsed on first access and cached.</summary>
    public ResourceRef<ItemResource> ResourceRef => _resourceRef ??= new(Guid.Parse(ItemReferenceGuid));

    public string ItemReferenceGuidWithoutDropdowns
    {
        get => ItemReferenceGuid;
        set => ItemReferenceGuid = value;
    }
}
