/*
 * Binds the confirmation panel of the building tools as a global service when the element is
 * created.
 */
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Vantor.Core.Confirmation;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The building tools over the scenario.</summary>
public sealed class Scenario_BuildMode : UiElement
{
    [Authored] private ConfirmationPanelController _confirmationPanelContainer = null!;

    public IConfirmationPanelContainer ConfirmationPanelContainer => _confirmationPanelContainer;

    protected override void OnCreated()
    {
        base.OnCreated();
        // Passes the property rather than the field, so the argument has the interface's type.
        GlobalServices.Bind(ConfirmationPanelContainer);
    }
}
