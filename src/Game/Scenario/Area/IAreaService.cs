using System.Collections;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Core.Scenario.Services;

/// <summary>Keeps the flag grid of the buildable area up to date as roads, structures and props are added and removed.</summary>
public interface IAreaService : IService
{
    /// <summary>True when every cell of every area has exactly one of the given flag combinations.</summary>
    bool EqualsFlags(List<Quadrilateral> areas, AreaFlags[] flags);

    /// <summary>Returns the positions of the cells that were set. The list is reused by the next call.</summary>
    List<Vector3> SetFlags(Vector3 position, float radius, AreaFlags flags, bool ignoreAlreadySet);

    void RemoveFlags(List<Vector3> worldCoordinatePoints, AreaFlags flags);

    void SetFlags(Vector3 center, float radius, AreaFlags flags);

    void RemoveFlags(Vector3 center, float radius, AreaFlags flags);

    void SetFlags(Quadrilateral area, AreaFlags flags);

    void RemoveFlags(Quadrilateral area, AreaFlags flags);

    /// <summary>A routine for the caller to start. It marks the road's cells in the next frame, if the road still exists.</summary>
    IEnumerator AddRoadToFlagArea(Segment segment, RoadGraphViewType type);

    /// <summary>Clears the road's cells at once, except those that other roads or junctions cover.</summary>
    void RemoveRoadFromFlagArea(Segment segment, RoadGraphViewType type);

    /// <summary>Marks a circle of road cells for a junction, in place of its earlier one.</summary>
    void SetJunction(NodeId nodeId, Vector3 center, float radius);

    void RemoveJunction(NodeId nodeId);

    void AddStructure(StructureId structureId);

    /// <summary>Call it before the structure's record is deleted.</summary>
    void RemoveStructure(StructureId structureId);
}
