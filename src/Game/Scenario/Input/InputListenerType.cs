/*
 * Supplies the keys under which InputRouterBase stores listeners: two listeners with the same key
 * in one router make its constructor throw, and None in a RouterDecision means no new route.
 */
namespace Korvex.Vantor.Core.Inputs;

/// <summary>The key by which a router selects a listener.</summary>
public enum InputListenerType
{
    None = 0,
    StructureBuilding = 1,
    StructurePlacementRouter = 2,
    StructureEdit = 3,
    RoadBuildingDrawMode = 4,
    RoadBuildingDragStraightMode = 5,
    RoadEdit = 6,
    CameraController = 7,
    RoadModeRouter = 8,
    Brush = 9,
    NatureBrush = 10,
    StructureBrush = 11,
    Bulldozing = 12,
    BulldozingSingleElement = 13,
    BulldozingBrush = 14,
    ScenarioEditorStructureBuilding = 15,
}
