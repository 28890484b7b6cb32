using Korvex.Vantor.Core.Brushing.NatureBrush.Adapters;
using Korvex.Vantor.Core.PlacementSources.Data;
using Vantor.Common.Balancing.Model.Brush;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.Data;

/// <summary>
/// Reads the nature props and the nature brush. The spatial queries share one result list: copy it before the next query and
/// before destroying props.
/// </summary>
public sealed class NatureBrushDataReader(
    INatureBrushViewAdapter viewAdapter, NatureBrushPersistentModel persistentModel, NatureBrushTransientModel transientModel)
    : BaseDataReader<NatureBrushPersistentModel, NatureBrushTransientModel>(persistentModel, transientModel)
{
    public ResourceRef<BrushResource> ActiveNatureBrush => TransientModel.ActiveNatureBrush;

    public bool IsBrushSelected => ActiveNatureBrush.IsValid();

    public Vector3 ActiveNatureBrushPosition => TransientModel.ActiveNatureBrushPosition;

    public bool IsNatureBrushActive() => TransientModel.NatureBrushActive;

    public bool HasNatureProp(NaturePropId id) => PersistentModel.NatureProps.ContainsKey(id);

    /// <summary>Throws for an unknown id.</summary>
    public NaturePropData GetNatureProp(NaturePropId id) => PersistentModel.NatureProps[id];

    /// <summary>A live view of the model.</summary>
    public IReadOnlyCollection<NaturePropData> GetAllNatureProps() => PersistentModel.NatureProps.Values;

    public NaturePropId GetNextNaturePropId(PlacementSource placementSource) => PersistentModel.GetNextNatureBrushId(placementSource);

    /// <summary>The props placed by the latest paint call.</summary>
    public IReadOnlyList<NaturePropData> GetNewNaturePropsToPlace() => TransientModel.NewNatureProps;

    public IReadOnlyCollection<NaturePropId> GetInvalidNatureProps() => TransientModel.NaturePropsMarkedInvalid;

    /// <inheritdoc cref="INatureBrushViewAdapter.TryFindNatureProp"/>
    public bool TryFindNatureProp(Vector3 from, Vector3 to, out NaturePropId id) => viewAdapter.TryFindNatureProp(from, to, out id);

    /// <inheritdoc cref="INatureBrushViewAdapter.IsNaturePropSeen"/>
    public bool IsNaturePropSeen(Vector3 from, Vector3 to) => viewAdapter.IsNaturePropSeen(from, to);

    /// <inheritdoc cref="INatureBrushViewAdapter.TryFindNatureProps"/>
    public List<NaturePropId> TryFindNatureProps(Vector3 from, Vector3 to, float radius) => viewAdapter.TryFindNatureProps(from, to, radius);

    public List<NaturePropId> TryFindNaturePropsAround(Vector3 position, float radius) => viewAdapter.TryFindNaturePropsAround(position, radius);

    public List<NaturePropId> TryFindNaturePropsAround(Vector3 position, Vector3 size, Quaternion rotation) =>
        viewAdapter.TryFindNaturePropsAround(position, size, rotation);
}
