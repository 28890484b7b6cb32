using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Data;

/// <summary>The content of a map: roads, structures and nature props.</summary>
public class PersistentMapDataModel : IPersistentModel
{
    public PersistentMapDataModel() => Initialize();

    public RoadsPersistentModel RoadsPersistentModel { get; set; } = new();

    public StructurePersistentModel StructurePersistentModel { get; set; } = new();

    public NatureBrushPersistentModel NaturePersistentBrushModel { get; set; } = new();

    public void InitializeEmpty() => Initialize();

    public void OnDeserialized()
    {
        RoadsPersistentModel.OnDeserialized();
        StructurePersistentModel.OnDeserialized();
        NaturePersistentBrushModel.OnDeserialized();
    }

    /// <summary>Adds another map's content; throws on a duplicate id.</summary>
    public void Merge(PersistentMapDataModel? gameAreaDataModelBase)
    {
        if (gameAreaDataModelBase is null) return;
        RoadsPersistentModel.Merge(gameAreaDataModelBase.RoadsPersistentModel);
        StructurePersistentModel.Merge(gameAreaDataModelBase.StructurePersistentModel);
        NaturePersistentBrushModel.Merge(gameAreaDataModelBase.NaturePersistentBrushModel);
    }

    private void Initialize()
    {
        RoadsPersistentModel.InitializeEmpty();
        NaturePersistentBrushModel.InitializeEmpty();
    }
}

/// <summary>The map content supplied by a challenge.</summary>
public sealed class ChallengeMapDataModel : PersistentMapDataModel;
