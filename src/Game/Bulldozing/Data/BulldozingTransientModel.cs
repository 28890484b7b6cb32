using Korvex.Vantor.Core.ConfigRefs;
using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Core.Bulldozing.Data;

/// <summary>The bulldozer that the player has selected, and where its brush is.</summary>
public sealed class BulldozingTransientModel : ITransientModel<BulldozingPersistentModel>
{
    public ConfigRef ActiveBulldozer { get; set; } = ConfigRef.Empty;

    public Vector3 ActiveBulldozingBrushPosition { get; set; }

    public void Initialize(BulldozingPersistentModel persistentModel)
    {
    }
}
