using Korvex.Engine;
using Korvex.Vantor.Utilities.Attributes;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.System.Persistence;

/// <summary>An item of the balancing data, written into a configuration by its id.</summary>
public class ClientItemResource
{
    [ItemResourceGuid]
    public string ItemReferenceGuid = "";

    [NotAuthored]
    private ResourceRef<ItemResource>? _resourceRef;

    /// <summary>Whether an authoring tool offers a list of items instead of the text.</summary>
    public virtual bool UseClientResourceDropdowns => true;

    /// <summary>Read from the text at the first call, and the same from then on.</summary>
    public ResourceRef<ItemResource> ResourceRef => _resourceRef ??= new(Guid.Parse(ItemReferenceGuid));

    public string ItemReferenceGuidWithoutDropdowns
    {
        get => ItemReferenceGuid;
        set => ItemReferenceGuid = value;
    }
}
