using Korvex.Engine.Animation;
using Korvex.Library.Component.TaskDependency;
using Korvex.Library.Localization;
using Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>
/// The popup for unrecoverable errors: it shows what happened, and its button triggers a soft reset. Works without the
/// director, because most such errors occur before it exists.
/// </summary>
public sealed class SoftResetWarning : UiElement
{
    private const string Visible = "Visible";

    private static readonly HostValue<SoftResetWarning?> _temporaryInstance = new(static () => null);

    /// <summary>Optional.</summary>
    [Authored] private SceneObject? _darkOverlaySceneObject;

    /// <summary>Optional.</summary>
    [Authored] private Animator? _darkOverlayAnimator;

    [Authored] private RichLabel _titleText = null!;
    [Authored] private RichLabel _warningText = null!;

    private volatile bool _isUnderMaintenance;

    /// <summary>For code outside the UI; null when the main menu has taken over.</summary>
    public static SoftResetWarning? TemporaryInstance
    {
        get => _temporaryInstance.Value;
        set => _temporaryInstance.Value = value;
    }

    public bool IsShowing { get; private set; }

    /// <summary>Takes loca ids, each with a fallback text.</summary>
    public void Show(string errorTitleLocaId, string errorTitleDummyText, string errorMessageLocaId, string errorMessageDummyText)
    {
        if (IsDestroyed) return;
        SetText(Tr(errorTitleLocaId, errorTitleDummyText), Tr(errorMessageLocaId, errorMessageDummyText));
        Show();
    }

    /// <summary>Keeps failed steps from replacing the maintenance message: they are consequences. May be called on any thread.</summary>
    public void ExpectMaintenanceMessage() => _isUnderMaintenance = true;

    public void Show(TaskID failedStep, TaskExecutionError taskExecutionError)
    {
        if (IsDestroyed || _isUnderMaintenance) return;
        var text = taskExecutionError.ErrorLocaId is { Length: > 0 } id ? Tr(id, "") : "";
        var isForPlayers = App.Flavour == BuildFlavour.Release && text.Length > 0;
        SetText(GetTitle(failedStep, taskExecutionError.ErrorCode), isForPlayers ? text : $"{text} {taskExecutionError.Message}");
        Show();
    }

    public void Show(TaskID failedStep, Exception exception)
    {
        if (IsDestroyed || _isUnderMaintenance) return;
        SetText(GetTitle(failedStep, 0), $"\n\n{exception.GetType().Name}: {exception.Message}");
        Show();
    }

    public void Show()
    {
        IsShowing = true;
        Owner.SetActive(true);
        Animator?.SetBool(Visible, true);
        _darkOverlaySceneObject?.SetActive(true);
        _darkOverlayAnimator?.SetBool(Visible, true);
    }

    public void SetText(string title, string warning)
    {
        _titleText.Text = title;
        _warningText.Text = $"{Markup.Escape(warning)}\n\n{Tr("SoftResetWarning_TapOk", "Tap OK to restart the app.")}";
    }

    /// <param name="failedStep">Its name prefixes the title.</param>
    /// <param name="errorCode">0 when there is none.</param>
    public static string GetTitle(TaskID failedStep, int errorCode)
    {
        var title = $"{failedStep} {Tr("SoftResetWarning_Error_Title", "Error")}";
        return errorCode > 0 ? $"{title} {errorCode}" : title;
    }

    public void SetDarkeningOverlay(DarkeningOverlay overlay)
    {
        _darkOverlaySceneObject = overlay.Owner;
        _darkOverlayAnimator = overlay.Animator;
    }

    /// <summary>Called by the popup's button.</summary>
    public void OnSoftResetClicked()
    {
        Animator?.SetBool(Visible, false);
        Owner.SetActive(false);
        _darkOverlayAnimator?.SetBool(Visible, false);
        _darkOverlaySceneObject?.SetActive(false);
        if (Find.First<IBootstrapRunner>() is { } runner) TaskRunner.Start(runner.SoftReset());
        else QuendelLogger.Instance.Error("Cannot restart: there is no bootstrap runner.");
    }

    /// <summary>Uses the fallback until localization has loaded.</summary>
    private static string Tr(string locaId, string fallback) =>
        QuendelContainer.TryGet<ILocaService>(out var texts) && texts is not null ? texts.Tr(locaId, fallback) : fallback;
}
