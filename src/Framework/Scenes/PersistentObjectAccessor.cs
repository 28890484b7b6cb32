using Korvex.Engine;

namespace Korvex.Quendel.Core.Utilities;

/// <summary>Gives the roots among which it lives itself: the objects that survive scene loads.</summary>
public sealed class PersistentObjectAccessor : ComponentSingletonTemplate<PersistentObjectAccessor>
{
    public IReadOnlyList<SceneObject> GetAllPersistentRoots() => Owner.Scene!.Roots;
}
