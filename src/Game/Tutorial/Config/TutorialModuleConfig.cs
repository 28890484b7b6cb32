using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Quendel.UI.UiSystem.Visual;
using Korvex.Vantor.Global.Tutorial.Authoring;
using Korvex.Vantor.Global.Tutorial.Config.Interfaces;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps;

namespace Korvex.Vantor.Global.Tutorial.Config;

/// <inheritdoc cref="ITutorialModuleConfig"/>
public sealed class TutorialModuleConfig : GuidConfigAsset, ITutorialModuleConfig
{
    [Authored] private List<TutorialStep> _steps = [];

    public IReadOnlyList<ITutorialStep> Steps => [.. _steps];

    public string ShortName => Name.Replace("Config", "", StringComparison.Ordinal);

    /// <summary>Adds the overlay without a running tutorial, to preview steps.</summary>
    public static Task LoadTutorialOverlay() =>
        QuendelContainer.Get<IUiDirector>().AddStatelessElement<TutorialOverlay>(UiTransitionSorting.Above);

    public void CreateStep() => TutorialModuleConfigEditorLogic.CreateStep(ShortName, _steps);

    public void RemoveStep(int index) => _steps.RemoveAt(index);
}
