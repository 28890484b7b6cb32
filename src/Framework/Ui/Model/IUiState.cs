using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>A screen of the game as the director sees it.</summary>
public interface IUiState
{
    UiElementReference ElementReference { get; }

    UiPopulationParams? PopulationParams { get; }

    /// <summary>Counts the instances of one state class from 0.</summary>
    int InstanceId { get; }

    /// <summary>The substate that is shown when none is asked for.</summary>
    int DefaultSubstate { get; }

    int CurrentSubstateIndex { get; set; }

    /// <summary>None for a state without substates.</summary>
    UiSubstate? CurrentSubstate { get; }

    UiStateDefinition Definition { get; set; }

    UiVisibility Visibility { get; set; }

    bool IsInSubstate(int substate);

    void SetElements(UiElement[] elements);

    /// <summary>Keeps the parameters and fills the elements with them.</summary>
    void Populate(UiPopulationParams? populationParams);

    /// <summary>Fills the elements again, because another state that used them has gone.</summary>
    void Repopulate();

    void OnSubstateChanged();

    void OnStateUnloaded();
}
