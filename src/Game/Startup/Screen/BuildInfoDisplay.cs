/*
 * Fills the labels once on creation from the build information and the target backend environment.
 * The balancing version can change later, so its label alone is refreshed, through an event on the
 * build information. That object is reached through the static Environment, so the handler is
 * detached when the component is destroyed.
 */
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Startup;

/// <summary>Shows build information on the start-up screen. Hidden in release builds.</summary>
public sealed class BuildInfoDisplay : Component
{
    [Authored] private Label _buildVersionText = null!;
    [Authored] private Label _environmentNameText = null!;
    [Authored] private Label _branchNameText = null!;
    [Authored] private Label _balancingVersionText = null!;
    [Authored] private Label _locaVersionText = null!;

    /// <summary>
    /// Stays false in release builds, where OnCreated returns before it subscribes, so OnDestroyed
    /// then has nothing to detach.
    /// </summary>
    private bool _isSubscribed;

    protected override void OnCreated()
    {
        if (Environment.IsReleaseBuild)
        {
            Owner.SetActive(false);
            return;
        }

        var info = Environment.BuildInfo;
        _buildVersionText.Text = info.BuildVersion ?? "";
        _branchNameText.Text = info.BranchName ?? "";
        _environmentNameText.Text = Environment.TargetBackendEnvironment.Name;
        _locaVersionText.Text = info.LocaVersion;
        // Called directly because the event reports only later changes.
        ShowBalancingVersion();
        info.OnBalancingVersionChanged += ShowBalancingVersion;
        _isSubscribed = true;
    }

    protected override void OnDestroyed()
    {
        if (_isSubscribed) Environment.BuildInfo.OnBalancingVersionChanged -= ShowBalancingVersion;
    }

    private void ShowBalancingVersion() => _balancingVersionText.Text = Environment.BuildInfo.BalancingVersionName ?? "";
}
