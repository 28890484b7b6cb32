using Korvex.Engine;

namespace Korvex.Quendel.Core.Utilities;

/// <summary>Provides the root objects that survive scene loads, by being one of them.</summary>
public sealed class PersistentObjectAccessor : ComponentSingletonTemplate<PersistentObjectAccessor>
{
    public IReadOnlyList<SceneObject> GetAllPersistentRoots() => Owner.Scene!.Roots;
}
