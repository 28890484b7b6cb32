namespace Korvex.Vantor.ScenarioEditor.UI.BuildTools.DisplayElements;

/// <summary>The buttons of the editor's tool bar. The structure variants also preset the category filter.</summary>
public enum BuildToolToggleType
{
    None,
    Structures,
    StructuresResidential,
    StructuresCommercial,
    StructuresIndustrial,
    StructuresOther,
    RoadNetwork,
    SinglePropPlacement,
    Brushes,
    Bulldozing,
}

/// <summary>Identifies the tool that a toggle selects.</summary>
public sealed class BuildToolToggle : Component
{
    [Authored] private BuildToolToggleType _type = BuildToolToggleType.None;
    [Authored] private Toggle _toggle = null!;

    public BuildToolToggleType Type => _type;

    public Toggle Toggle => _toggle;
}
