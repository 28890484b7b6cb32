using Korvex.Vantor.Global.UserSettings;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The player's settings, opened on top of other screens.</summary>
public sealed class Settings : ControllerElement<UserSettingsController>
{
    protected override void OnCreated()
    {
        base.OnCreated();
        ContextRegistry.EnsureRegistered(Controller);
    }
}
