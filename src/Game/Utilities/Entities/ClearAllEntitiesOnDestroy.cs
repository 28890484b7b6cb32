using Korvex.Engine.Entities;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Utilities;

/// <summary>
/// Empties the entity world when its object is destroyed, so that a maker's test scene leaves no entities behind. Does nothing outside
/// the maker program. Not used by the game.
/// </summary>
public sealed class ClearAllEntitiesOnDestroy : Component
{
    protected override void OnDestroyed()
    {
        // On quit the world stops its systems first and then empties itself.
        if (Environment.IsMakerBuild && !App.IsQuitting) EntityWorld.Default.DestroyAll();
    }
}
