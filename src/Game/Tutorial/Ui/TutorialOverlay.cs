using Korvex.Vantor.Global.Tutorial.Ui;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The tutorial's hints and popups. Added once, above all states, and kept until the game ends.</summary>
public sealed class TutorialOverlay : ControllerElement<TutorialUiController>
{
    // The registry only holds a weak reference.
    private Initializer? _initializer;

    public override void PreShow() => ContextRegistry.Register(_initializer ??= new Initializer(this));

    /// <summary>Fetches the services in the controller's place: the registry would dispose the controller with the current area.</summary>
    private sealed class Initializer(TutorialOverlay overlay) : IController
    {
        public void InitializeController(ServiceLocator services) => overlay.Controller?.InitializeController(services);
    }
}
