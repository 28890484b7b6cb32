using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Utilities;

namespace Korvex.Utilities.Scenario.Roads;

// Classifies a node from its arms, orders them as the meshes expect, and finds their anchors.
public sealed partial class VisualNode
{
    public const float ExtraRadius = BuildNodeMesh.ExtraRadius;

    internal const int MaxArms = 4;

    private const float StraightAngle = 2.0420351f; // 117 degrees
    private const float ThroughRoadAngle = 1.8849558f; // 108 degrees
    private const float ParallelAngle = 0.03141593f; // 1.8 degrees

    /// <summary>Shows a junction on an instance.</summary>
    /// <returns>The instance, and each arm's anchor as an offset from the centre, in the caller's order.</returns>
    public static (NodeInstance Instance, Vector3[] Anchors) CreateNodeObject(
        Vector3 center, (RoadConfig? Type, Vector3 Direction)[] arms, NodeInstance instance, int detailCount)
    {
        var (type, roads) = PrepareRoadData(arms);
        var node = GetVisualNodeInstance(type, roads, instance, detailCount);
        instance.Node = node;
        instance.Position = center;
        instance.SetArms(roads);
        instance.UpdateInstance(node.SetsRotation);
        return (instance, GetAnchors(roads));
    }

    /// <summary>The anchors of <see cref="CreateNodeObject"/>, without showing anything.</summary>
    public static Vector3[] ComputeAnchors((RoadConfig? Type, Vector3 Direction)[] arms) => GetAnchors(PrepareRoadData(arms).Roads);

    public static (NodeType Type, ConnectedRoadData[] Roads) PrepareRoadData((RoadConfig? Type, Vector3 Direction)[] arms)
    {
        var roads = new ConnectedRoadData[arms.Length];
        for (var i = 0; i < arms.Length; i++) roads[i] = new ConnectedRoadData(arms[i], i);

        var type = GetNodeType(roads);
        SortRoadsByAngle(roads);
        OffsetSorting(type, roads);
        SetAnchorDistances(roads);
        return (type, roads);
    }

    /// <summary>Gives arms that are sorted by angle their distances.</summary>
    public static void SetAnchorDistances(Span<ConnectedRoadData> roads)
    {
        var count = roads.Length;
        for (var i = 0; i < count; i++)
        {
            roads[i].Distance = count == 1
                ? 0f
                : MathF.Max(GetDistance(roads[i], roads[(i + count - 1) % count]), GetDistance(roads[i], roads[(i + 1) % count]));
        }
    }

    public static NodeType GetNodeType(ConnectedRoadData[] roads) => roads.Length switch
    {
        1 => NodeType.End,
        2 => DecideBetweenIAndL(roads[0], roads[1]),
        3 => DecideBetweenTAndY(roads[0], roads[1], roads[2]),
        4 => NodeType.X,
        _ => NodeType.Invalid,
    };

    public static NodeType DecideBetweenIAndL(ConnectedRoadData first, ConnectedRoadData second) =>
        Opening(first, second) > StraightAngle ? NodeType.I : NodeType.L;

    /// <summary>Classified as a T only if the side road's type differs from that of both main arms.</summary>
    public static NodeType DecideBetweenTAndY(ConnectedRoadData first, ConnectedRoadData second, ConnectedRoadData third)
    {
        if (first.Type == second.Type && second.Type == third.Type) return NodeType.Y;
        return IsThroughRoad(first, second) || IsThroughRoad(second, third) || IsThroughRoad(third, first) ? NodeType.T : NodeType.Y;

        static bool IsThroughRoad(ConnectedRoadData a, ConnectedRoadData b) => a.Type == b.Type && Opening(a, b) > ThroughRoadAngle;
    }

    /// <summary>Largest heading first.</summary>
    public static void SortRoadsByAngle(Span<ConnectedRoadData> roads) => roads.Sort(static (a, b) => b.AngleValue.CompareTo(a.AngleValue));

    /// <summary>Rotates sorted arms so that the one which the mesh expects first comes first.</summary>
    public static void OffsetSorting(NodeType type, ConnectedRoadData[] roads)
    {
        if (roads.Length == 0) return;

        var first = type switch
        {
            NodeType.L => roads[0].Angle.AngleBetween(roads[1].Angle) > 0f ? 1 : 0,
            NodeType.T => roads[0].Type == roads[2].Type ? 0 : roads[1].Type == roads[0].Type ? 1 : 2,
            NodeType.I or NodeType.X or NodeType.Y => Enumerable.Range(0, roads.Length).MinBy(i => roads[i].GetHashCode()),
            _ => 0,
        };
        ConnectedRoadData[] rotated = [.. roads.AsSpan(first), .. roads.AsSpan(0, first)];
        rotated.CopyTo(roads, 0);
    }

    /// <summary>How far from the centre the main arm has cleared the other one.</summary>
    public static float GetDistance(ConnectedRoadData main, ConnectedRoadData other) =>
        Opening(main, other) is >= MathF.PI * 0.5f or < ParallelAngle
            ? Clearance(other)
            : DirectionAngle.GetDistanceForNeighbour((main.AngleValue, Clearance(main)), (other.AngleValue, Clearance(other)));

    /// <param name="detailCount">Ignored: a shared mesh cannot suit several callers.</param>
    public static VisualNode GetVisualNodeInstance(NodeType type, ConnectedRoadData[] roads, NodeInstance instance, int detailCount) =>
        NodeInstanceRegistry.Instance.Register(type, [.. roads.Take(MaxArms).Select(static road => road.Type)], instance);

    private static float Opening(ConnectedRoadData a, ConnectedRoadData b) => MathF.Abs(a.Angle.AngleBetween(b.Angle));

    private static float Clearance(ConnectedRoadData road) => (road.Type?.VisualWidth ?? 0f) * 0.5f + ExtraRadius;

    private static Vector3[] GetAnchors(ConnectedRoadData[] roads)
    {
        var anchors = new Vector3[roads.Length];
        foreach (var road in roads) anchors[road.OldIndex] = road.Angle.AsAnchor;
        return anchors;
    }

    /// <summary>One arm while a node is being classified.</summary>
    public record struct ConnectedRoadData
    {
        private DirectionAngle _angle;

        public ConnectedRoadData((RoadConfig? Type, Vector3 Direction) arm, int oldIndex)
        {
            Type = arm.Type;
            _angle = new DirectionAngle(arm.Direction.ToXz());
            OldIndex = oldIndex;
        }

        public RoadConfig? Type { get; }

        public readonly DirectionAngle Angle => _angle;

        public readonly float AngleValue => _angle.Angle;

        /// <summary>The arm's index in the caller's list.</summary>
        public int OldIndex { get; }

        public float Distance
        {
            readonly get => _angle.Distance;
            set => _angle.Distance = value;
        }

        public override readonly int GetHashCode() => OldIndex ^ (Type?.Id ?? 0) ^ _angle.GetHashCode();
    }
}
