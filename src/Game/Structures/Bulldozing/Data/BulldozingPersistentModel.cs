using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Core.Bulldozing.Data;

/// <summary>Keeps the place of the bulldozer's state in a save; there is nothing to store yet.</summary>
public sealed class BulldozingPersistentModel : IPersistentModel
{
    public void InitializeEmpty()
    {
    }

    public void OnDeserialized()
    {
    }
}
