/*
 * Groups the runtime state of roads, structures and nature; DomainModel calls Initialize on each
 * new instance, once the persistent part is ready.
 */
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Data;

/// <summary>The runtime state of a loaded map.</summary>
public sealed class TransientMapDataModel : ITransientModel<PersistentMapDataModel>
{
    public RoadsTransientModel RoadTransientModel { get; set; } = new();

    public StructureTransientModel StructureTransientModel { get; set; } = new();

    public NatureBrushTransientModel NatureTransientModel { get; set; } = new();

    /// <summary>
    /// Reads nothing from the persistent model; the parameter is there for the interface.
    /// </summary>
    public void Initialize(PersistentMapDataModel persistentModel)
    {
        RoadTransientModel.Initialize();
        NatureTransientModel.Initialize();
    }
}
