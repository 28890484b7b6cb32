using System.Diagnostics;
using Korvex.Utilities.Scenario.Roads;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Graph;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Utilities;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Core.Roads.Data;

// Junctions and road ends. Only built roads have them.
public partial class RoadGraphDataReader
{
    private Dictionary<NodeId, Node> Nodes => GetGraphDataForType(RoadGraphViewType.Default).Nodes;

    public Node GetNode(NodeId nodeId) => Nodes[nodeId];

    public bool TryGetNode(NodeId nodeId, out Node node) => Nodes.TryGetValue(nodeId, out node);

    public Dictionary<NodeId, Node>.KeyCollection GetAllNodes() => Nodes.Keys;

    /// <summary>Heights are ignored.</summary>
    public bool TryGetNodeAtPosition(Vector3 position, out NodeId nodeId)
    {
        foreach (var node in Nodes.Values)
        {
            if (!(node.WorldPosition with { Y = position.Y }).NearlyEquals(position)) continue;
            nodeId = node.Id;
            return true;
        }

        nodeId = NodeId.INVALID;
        return false;
    }

    /// <summary>The nodes at both ends, and the segment's index among the entries of each. A missing node is logged.</summary>
    public (NodeId? Start, NodeId? End) GetNodesOfSegment(
        SegmentId segmentId, out (int Start, int End) indicesInNodeData, RoadGraphViewType roadGraphViewType)
    {
        NodeId? start = null;
        NodeId? end = null;
        indicesInNodeData = default;
        foreach (var node in GetGraphDataForType(roadGraphViewType).Nodes.Values)
        {
            for (var i = 0; i < node.Segments.Count; i++)
            {
                var entry = node.Segments[i];
                if (entry.SegmentId != segmentId) continue;
                if (entry.IntersectionPosition == IntersectionPosition.Start)
                {
                    start = node.Id;
                    indicesInNodeData.Start = i;
                }
                else if (entry.IntersectionPosition == IntersectionPosition.End)
                {
                    end = node.Id;
                    indicesInNodeData.End = i;
                }
            }
        }

        if (start is null || end is null)
        {
            _logger.Error("Segment doesn't have two nodes. Segment [{0}]", segmentId);
            DebugDrawMissingNodesRay((start, end), segmentId, roadGraphViewType);
        }

        return (start, end);
    }

    /// <summary>The node at the end opposite to the heading; <see cref="NodeId.INVALID"/> when there is none.</summary>
    public NodeId GetOtherNode(SegmentId segmentId, IntersectionPosition heading)
    {
        var wanted = new NodeSegmentData(segmentId, heading.OppositeCorner(), 0f);
        foreach (var node in Nodes.Values)
        {
            if (node.Segments.Contains(wanted)) return node.Id;
        }

        _logger.Error("Segment doesn't have an opposite corner. Id {0} heading {1}", segmentId, heading);
        return NodeId.INVALID;
    }

    /// <summary>Null when the segment does not touch the given node.</summary>
    public NodeId? GetOtherNode(SegmentId segmentId, NodeId nodeId)
    {
        var entries = GetNode(nodeId).Segments;
        for (var i = entries.Count - 1; i >= 0; i--)
        {
            if (entries[i].SegmentId == segmentId) return GetOtherNode(segmentId, entries[i].IntersectionPosition);
        }

        _logger.Error("Segment isn't neighbor to node. SegmentId: [{0}] NodeId: [{1}]", segmentId, nodeId);
        return null;
    }

    /// <summary>Where the strip of a built road begins and ends.</summary>
    public (float Start, float End) GetAnchorPercentagesOfSegment(SegmentId segmentId)
    {
        var (start, end) = GetNodesOfSegment(segmentId, out var indices, RoadGraphViewType.Default);
        return (
            start is { } startId ? GetNode(startId).Segments[indices.Start].AnchorPercentage : 0f,
            end is { } endId ? GetNode(endId).Segments[indices.End].AnchorPercentage : 1f);
    }

    /// <summary>The arms of a node, pointing away from it. Map roads count only in the scenario editor.</summary>
    public (RoadConfig? Type, Vector3 Direction)[] GetNodeSegmentsInfo(Node node) => GetArms(node, GetArmDirection);

    /// <summary>Where the strip of each arm ends right now, in the order of <see cref="GetNodeSegmentsInfo"/>.</summary>
    public ArmEnd[] GetNodeArmEnds(Node node) =>
    [
        .. node.Segments.Where(IsArm).Select(entry => new ArmEnd(
            GetPositionAtPercentage(entry.SegmentId, entry.SegmentPercentage, true, RoadGraphViewType.Default), GetArmDirection(entry), SharesCrossing(entry))),
    ];

    /// <summary>The corner to the left of a junction's arm, looking outwards. Null where the road ends alone.</summary>
    public JunctionCorner? GetJunctionCorner(Node node, SegmentId segmentId, IntersectionPosition heading)
    {
        var index = node.Segments.FindAll(IsArm).IndexOf(new NodeSegmentData(segmentId, heading, 0f));
        var ends = GetNodeArmEnds(node);
        if (index < 0 || ends.Length < 2) return null;

        var (_, arms) = VisualNode.PrepareRoadData(GetNodeSegmentsInfo(node));
        var place = Array.FindIndex(arms, arm => arm.OldIndex == index);
        var (arm, next) = (arms[place], arms[(place + 1) % arms.Length]);
        var edge = JunctionRail.Between(ends[arm.OldIndex], HalfWidthOf(arm), ends[next.OldIndex], HalfWidthOf(next));
        return new JunctionCorner(node.WorldPosition, edge);

        static float HalfWidthOf(VisualNode.ConnectedRoadData arm) => (arm.Type?.VisualWidth ?? 0f) * 0.5f;
    }

    /// <summary>One anchor for each arm of <see cref="GetNodeSegmentsInfo"/>.</summary>
    public NodeAnchor[] ComputeNodeAnchors(NodeId nodeId) => ComputeNodeAnchors(nodeId, GetArmDirection);

    /// <summary>An overload that takes the arm directions from the caller.</summary>
    public NodeAnchor[] ComputeNodeAnchors(NodeId nodeId, Func<NodeSegmentData, Vector3> directionOf)
    {
        var node = GetNode(nodeId);
        var offsets = VisualNode.ComputeAnchors(GetArms(node, directionOf));
        var anchors = new NodeAnchor[offsets.Length];
        var arm = 0;
        for (var i = 0; i < node.Segments.Count; i++)
        {
            if (!IsArm(node.Segments[i])) continue;
            anchors[arm] = new NodeAnchor(i, offsets[arm]);
            arm++;
        }

        return anchors;
    }

    /// <summary>The percentage of an entry's anchor on its road. A map road keeps the one that is stored.</summary>
    public float ComputeNodeAnchorPercentageEntry(NodeId nodeId, int entryIndex)
    {
        var node = GetNode(nodeId);
        var entry = node.Segments[entryIndex];
        foreach (var anchor in ComputeNodeAnchors(nodeId))
        {
            if (anchor.EntryIndex == entryIndex)
                return GetPercentageAtPositionOfSegmentUnscaled(entry.SegmentId, node.WorldPosition + anchor.Offset, RoadGraphViewType.Default, out _);
        }

        return entry.AnchorPercentage;
    }

    /// <summary>The circle of road flags that was last set for the node.</summary>
    public bool TryGetAreaCircle(NodeId nodeId, out (Vector3 Centre, float Radius) circle) =>
        BuiltCaches.AreaFlagCircles.TryGetValue(nodeId, out circle);

    [Conditional(RoadDebugRays.Symbol)]
    private void DebugDrawMissingNodesRay((NodeId? Start, NodeId? End) nodes, SegmentId segmentId, RoadGraphViewType type)
    {
        const float seconds = 20f;
        if (nodes.Start is null) RoadDebugRays.DrawUpwards(GetFirstPointPosition(segmentId, type), Color.Red, seconds);
        if (nodes.End is null) RoadDebugRays.DrawUpwards(GetLastPointPosition(segmentId, type), Color.Red, seconds);
    }

    private (RoadConfig? Type, Vector3 Direction)[] GetArms(Node node, Func<NodeSegmentData, Vector3> directionOf)
    {
        var configs = DataReaders.Cache.Require<IConfigDataReader>();
        return [.. node.Segments.Where(IsArm).Select(entry =>
            (configs.GetRoadConfig(GetSegment(entry.SegmentId, RoadGraphViewType.Default).RoadResourceRef), directionOf(entry)))];
    }

    /// <summary>Between two close junctions, the zebra crossing at the start of the road is enough.</summary>
    private bool SharesCrossing(NodeSegmentData entry)
    {
        const float shortStrip = 5f;
        return entry.IntersectionPosition == IntersectionPosition.End && GetLength(entry.SegmentId, RoadGraphViewType.Default) < shortStrip;
    }

    private static bool IsArm(NodeSegmentData entry) =>
        entry.SegmentId.PlacementSource != PlacementSource.MapSpace || Environment.IsScenarioEditor;

    private Vector3 GetArmDirection(NodeSegmentData entry)
    {
        var percentage = entry.IntersectionPosition == IntersectionPosition.Start ? 0f : 1f;
        var tangent = GetTangentAtPercentage(entry.SegmentId, percentage, true, RoadGraphViewType.Default);
        return entry.IntersectionPosition == IntersectionPosition.End ? -tangent : tangent;
    }
}
