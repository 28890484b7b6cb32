/*
 * Shows and hides a leave prompt through one animator flag and, once the player confirms, hands
 * over to ScenarioExit, which asks the design guard before it loads the main menu.
 */
using Korvex.Engine.Animation;
using Korvex.Quendel.UI.TextTools;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Submissions.Controllers;

/// <summary>Asks before leaving the building view, where the back button is easily hit by accident.</summary>
public sealed class ExitScenarioConfirmationPopup : Component, IController
{
    [Authored] private Animator _animator = null!;
    [Authored] private LocaHandler _message = null!;

    /// <summary>
    /// Null before InitializeController and after Dispose; a confirming click then only closes the
    /// popup.
    /// </summary>
    private ScenarioExit? _exit;

    public void InitializeController(ServiceLocator services)
    {
        _exit = new ScenarioExit(services);
        if (DataReaders.Cache.Require<ChallengesDataReader>().GetCurrentChallenge().ResourceRef == BalancingConstants.DefaultChallengeBalancingRef)
            _message.LocaIdent = "ExitScenario_Sandbox";
        Close();
    }

    public void Open() => _animator.SetBool(AnimatorHashUtils.Visible, true);

    public void Close() => _animator.SetBool(AnimatorHashUtils.Visible, false);

    public void ConfirmClicked()
    {
        // Closes first, because SaveAndLeave may end with the player staying in the scenario.
        Close();
        _exit?.SaveAndLeave();
    }

    public void CancelClicked() => Close();

    public void Dispose() => _exit = null;
}
