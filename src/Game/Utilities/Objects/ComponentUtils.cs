using Korvex.Engine;

namespace Korvex.Vantor.Utilities;

/// <summary>Moves whole groups of components.</summary>
public static class ComponentUtils
{
    /// <summary>Puts the components' objects below another one, in order; in the world they stay where they are.</summary>
    public static void Reparent<T>(T[] nodes, Transform newParent)
        where T : Component
    {
        foreach (var node in nodes) node.Owner.SetParent(newParent.Owner);
    }
}
