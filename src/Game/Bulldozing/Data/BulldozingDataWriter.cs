using Korvex.Vantor.Core.ConfigRefs;

namespace Korvex.Vantor.Core.Bulldozing.Data;

/// <summary>Changes the bulldozing model. Only the bulldozing service holds one.</summary>
public sealed class BulldozingDataWriter(BulldozingPersistentModel persistentModel, BulldozingTransientModel transientModel)
    : BaseDataWriter<BulldozingPersistentModel, BulldozingTransientModel>(persistentModel, transientModel)
{
    public void SetActiveBulldozer(ConfigRef bulldozer) => TransientModel.ActiveBulldozer = bulldozer;

    public void SetActiveBulldozingBrushPosition(Vector3 position) => TransientModel.ActiveBulldozingBrushPosition = position;
}
