using Korvex.Vantor.Core.ConfigRefs;

namespace Korvex.Vantor.Core.Bulldozing.Data;

/// <summary>Read access to the selected bulldozer and the position of its brush.</summary>
public sealed class BulldozingDataReader(BulldozingPersistentModel persistentModel, BulldozingTransientModel transientModel)
    : BaseDataReader<BulldozingPersistentModel, BulldozingTransientModel>(persistentModel, transientModel)
{
    public ConfigRef ActiveBulldozer => TransientModel.ActiveBulldozer;

    public bool IsBulldozerSelected => ActiveBulldozer.IsValid;

    public Vector3 ActiveBulldozingBrushPosition => TransientModel.ActiveBulldozingBrushPosition;
}
