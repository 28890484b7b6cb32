using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Core.Bulldozing.Data;

/// <summary>The bulldozer's slot in a save. It has no data.</summary>
public sealed class BulldozingPersistentModel : IPersistentModel
{
    public void InitializeEmpty()
    {
    }

    public void OnDeserialized()
    {
    }
}
