using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.UiElements;

namespace Korvex.Quendel.UI.UiSystem.UiElementReferenceGenerated;

/// <summary>The elements of <see cref="UiStatesGenerated.ScenarioState"/>.</summary>
public sealed class ScenarioStateElementReference : UiElementReference
{
    public Scenario_DioramaView? Scenario_DioramaView { get; set; }

    public Scenario_BuildMode? Scenario_BuildMode { get; set; }

    public Scenario_TopPanel? Scenario_TopPanel { get; set; }

    public CouncilChat? CouncilChat { get; set; }

    public Settings? Settings { get; set; }

    public CurrenciesPanel? CurrenciesPanel { get; set; }

    public GenericToast? GenericToast { get; set; }

    protected override void SetConcreteElements(UiElement[] elements)
    {
        Scenario_DioramaView = elements[0] as Scenario_DioramaView;
        Scenario_BuildMode = elements[1] as Scenario_BuildMode;
        Scenario_TopPanel = elements[2] as Scenario_TopPanel;
        CouncilChat = elements[3] as CouncilChat;
        Settings = elements[4] as Settings;
        CurrenciesPanel = elements[5] as CurrenciesPanel;
        GenericToast = elements[6] as GenericToast;
    }
}
