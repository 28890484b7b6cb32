using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>A screen managed by the director.</summary>
public interface IUiState
{
    UiElementReference ElementReference { get; }

    UiPopulationParams? PopulationParams { get; }

    /// <summary>Zero-based instance number within the state's class.</summary>
    int InstanceId { get; }

    /// <summary>The substate that is shown when none is asked for.</summary>
    int DefaultSubstate { get; }

    int CurrentSubstateIndex { get; set; }

    /// <summary>Null for a state without substates.</summary>
    UiSubstate? CurrentSubstate { get; }

    UiStateDefinition Definition { get; set; }

    UiVisibility Visibility { get; set; }

    bool IsInSubstate(int substate);

    void SetElements(UiElement[] elements);

    /// <summary>Stores the parameters and populates the elements.</summary>
    void Populate(UiPopulationParams? populationParams);

    /// <summary>Populates the elements again after another state that shared them has closed.</summary>
    void Repopulate();

    void OnSubstateChanged();

    void OnStateUnloaded();
}
