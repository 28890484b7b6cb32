using Korvex.Engine.Animation;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Submissions.Controllers;

/// <summary>Asks before leaving the building view, where the back button is easily hit by accident.</summary>
public sealed class ExitScenarioConfirmationPopup : Component, IController
{
    [Authored] private Animator _animator = null!;

    private ScenarioExit? _exit;

    public void InitializeController(ServiceLocator services)
    {
        _exit = new ScenarioExit(services);
        Close();
    }

    public void Open() => _animator.SetBool(AnimatorHashUtils.Visible, true);

    public void Close() => _animator.SetBool(AnimatorHashUtils.Visible, false);

    public void ConfirmClicked()
    {
        Close();
        _exit?.SaveAndLeave();
    }

    public void CancelClicked() => Close();

    public void Dispose() => _exit = null;
}
