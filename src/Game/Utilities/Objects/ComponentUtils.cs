namespace Korvex.Vantor.Utilities;

/// <summary>Reparents groups of components. Not used by the game.</summary>
public static class ComponentUtils
{
    /// <summary>Reparents the components' objects in order, keeping their world transforms.</summary>
    public static void Reparent<T>(T[] nodes, Transform newParent)
        where T : Component
    {
        foreach (var node in nodes) node.Owner.SetParent(newParent.Owner);
    }
}
