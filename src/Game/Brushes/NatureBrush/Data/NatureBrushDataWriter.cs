/*
 * Splits the nature brush's changes over two models: props and their id counters go to the
 * persistent one, while the stroke, the latest batch and the marks go to the transient one.
 * Nothing is published or flagged here; NatureBrushService does that around these calls. Deleting
 * a prop leaves its id among the marks, so the caller has to clear those itself.
 */
using Korvex.Vantor.Core.PlacementSources.Data;
using Vantor.Common.Balancing.Model.Brush;

namespace Korvex.Vantor.Core.Brushing.NatureBrush.Data;

/// <summary>Changes the nature models. Only the nature brush service holds one.</summary>
public sealed class NatureBrushDataWriter(NatureBrushPersistentModel persistentModel, NatureBrushTransientModel transientModel)
    : BaseDataWriter<NatureBrushPersistentModel, NatureBrushTransientModel>(persistentModel, transientModel)
{
    public void SetActiveNatureBrush(ResourceRef<BrushResource> brush) => TransientModel.ActiveNatureBrush = brush;

    public void SetActiveNatureBrushPosition(Vector3 position) => TransientModel.ActiveNatureBrushPosition = position;

    /// <summary>Stores a new prop under the next id of the layer.</summary>
    public NaturePropData PersistNatureProp(string uniqueConfigId, Vector3 position, Vector3 rotation, float scale, PlacementSource source)
    {
        // Committing uses up an index of the layer: after a last index of 4 the prop gets 5, and
        // in an unused layer, which reports -1, it gets 0.
        var prop = new NaturePropData(PersistentModel.CommitAndGetNextNatureId(source), uniqueConfigId, position, rotation, scale);
        PersistentModel.NatureProps.Add(prop.Id, prop);
        return prop;
    }

    public void DeleteNatureProp(NaturePropId id) => PersistentModel.NatureProps.Remove(id);

    public void AddNewNaturePropToPlace(NaturePropData prop) => TransientModel.NewNatureProps.Add(prop);

    public void ClearNaturePropsToPlace() => TransientModel.NewNatureProps.Clear();

    public void MarkNaturePropInvalid(NaturePropId id) => TransientModel.NaturePropsMarkedInvalid.Add(id);

    public void UnmarkNaturePropInvalid(NaturePropId id) => TransientModel.NaturePropsMarkedInvalid.Remove(id);

    public void SetNatureBrushActive(bool active) => TransientModel.NatureBrushActive = active;
}
