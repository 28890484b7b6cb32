using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.System.Persistence.Model;
using Vantor.Common.Balancing.Model.Brush;

namespace Korvex.Vantor.Core.Brushing.StructureBrush.Data;

/// <summary>The selection and position of the structure brush. Nothing of it is saved.</summary>
public sealed class StructureBrushTransientModel : ITransientModel<NatureBrushPersistentModel>
{
    public bool StructureBrushActive { get; set; }

    public Vector3 ActiveBrushPosition { get; set; }

    /// <summary>The selected structure brush, despite the name.</summary>
    public ResourceRef<BrushResource> ActiveNatureBrush { get; set; }

    public void Initialize(NatureBrushPersistentModel persistentModel)
    {
    }
}

/// <summary>Read access to the state of the structure brush.</summary>
public sealed class StructureBrushDataReader(StructureBrushTransientModel model) : IDataReader
{
    public ResourceRef<BrushResource> ActiveBrush => model.ActiveNatureBrush;

    public Vector3 ActiveBrushPosition => model.ActiveBrushPosition;

    public bool IsStructureBrushActive() => model.StructureBrushActive;
}

/// <summary>Changes the state of the structure brush. Only its service holds one.</summary>
public sealed class StructureBrushDataWriter(StructureBrushTransientModel model) : IDataWriter
{
    public void SetStructureBrushActive(bool active) => model.StructureBrushActive = active;

    public void SetActiveBrush(ResourceRef<BrushResource> brush) => model.ActiveNatureBrush = brush;

    public void SetBrushPosition(Vector3 position) => model.ActiveBrushPosition = position;
}
