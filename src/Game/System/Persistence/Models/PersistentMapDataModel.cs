using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Data;

/// <summary>The content of a map: roads, structures and nature props.</summary>
public class PersistentMapDataModel : IPersistentModel
{
    /// <summary>In metres. Roads are sampled every half metre, so the loading of one that leads further away would never end.</summary>
    private const float FarthestPosition = 100_000f;

    public PersistentMapDataModel() => Initialize();

    public RoadsPersistentModel RoadsPersistentModel { get; set; } = new();

    public StructurePersistentModel StructurePersistentModel { get; set; } = new();

    public NatureBrushPersistentModel NaturePersistentBrushModel { get; set; } = new();

    /// <summary>False for a damaged position, which may also be infinite or not a number.</summary>
    public static bool IsOnMap(Vector3 position) =>
        MathF.Abs(position.X) <= FarthestPosition && MathF.Abs(position.Y) <= FarthestPosition && MathF.Abs(position.Z) <= FarthestPosition;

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
