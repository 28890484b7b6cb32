using Korvex.Vantor.Core.Roads.Config;

namespace Korvex.Utilities.Scenario.Roads;

/// <summary>Shares one <see cref="VisualNode"/> among all junctions of a kind, and releases it with its last user.</summary>
public sealed class NodeInstanceRegistry
{
    // The node shader gives the first and the last of these segments to a rail's straight leads.
    private const int SegmentCount = 16;

    private static readonly HostValue<NodeInstanceRegistry?> _instance = new(static () => null);

    private readonly Dictionary<NodeKey, (VisualNode Node, HashSet<NodeInstance> Users)> _registry = [];

    /// <summary>Dropped when its last node is released.</summary>
    public static NodeInstanceRegistry Instance => _instance.Value ??= new NodeInstanceRegistry();

    public VisualNode Register(VisualNode.NodeType type, IReadOnlyList<RoadConfig?>? roadTypes, NodeInstance user)
    {
        roadTypes ??= [];
        var key = new NodeKey(type, roadTypes);
        if (!_registry.TryGetValue(key, out var entry)) _registry.Add(key, entry = (new VisualNode(type, roadTypes, SegmentCount), []));
        entry.Users.Add(user);
        return entry.Node;
    }

    public void Unregister(VisualNode? node, NodeInstance? user)
    {
        if (node is null || user is null || !_registry.TryGetValue(node.Key, out var entry)) return;
        entry.Users.Remove(user);
        if (entry.Users.Count > 0) return;

        node.Dispose();
        _registry.Remove(node.Key);
        if (_registry.Count == 0) _instance.Value = null;
    }

    public IReadOnlySet<NodeInstance> GetInstances(VisualNode node) => _registry.TryGetValue(node.Key, out var entry) ? entry.Users : [];
}

/// <summary>The cache key of a junction's mesh.</summary>
internal readonly record struct NodeKey(VisualNode.NodeType Type, RoadConfig? Arm0, RoadConfig? Arm1, RoadConfig? Arm2, RoadConfig? Arm3)
{
    public NodeKey(VisualNode.NodeType type, IReadOnlyList<RoadConfig?> roads)
        : this(type, roads.ElementAtOrDefault(0), roads.ElementAtOrDefault(1), roads.ElementAtOrDefault(2), roads.ElementAtOrDefault(3))
    {
    }
}
