using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Core.PlacementSources.Data;

/// <summary>Which layer new items go to, and which layers may be changed.</summary>
public sealed class PlacementSourceTransientModel : ISimpleTransientModel
{
    public PlacementSource CurrentSource { get; set; }

    public PlacementSource CanEditRoads { get; set; }

    public PlacementSource CanEditStructures { get; set; }

    public PlacementSource CanDelete { get; set; }

    public void Initialize()
    {
    }
}
