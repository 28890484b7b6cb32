using System.Collections;
using Korvex.Engine.Animation;

namespace Korvex.Vantor.Startup;

/// <summary>
/// Runs the screen that covers the game while it starts, and its popups. It sits outside the canvas that it hides, because
/// the main menu looks for it among active objects.
/// </summary>
public sealed class StartupController : Component, IStartupController
{
    private const string Visible = "Visible";
    private const float HideDelay = 0.25f;

    [Authored] private SceneObject _startupCanvas = null!;
    [Authored] private Animator _darkOverlayAnimator = null!;
    [Authored] private Animator _assetDownloadConfirmationAnimator = null!;
    [Authored] private GdprConfirmationDisplayElement _gdprConfirmationDisplayElement = null!;

    /// <summary>Set by the caller that opens the download popup.</summary>
    public Action? OnAssetDownloadConfirmed { get; set; }

    /// <inheritdoc cref="OnAssetDownloadConfirmed"/>
    public Action? OnAssetDownloadCanceled { get; set; }

    /// <summary>True while a popup blocks start-up until the player answers.</summary>
    public bool IsWaitingForPlayer =>
        _gdprConfirmationDisplayElement.Owner.IsActiveInHierarchy || _assetDownloadConfirmationAnimator.Owner.IsActiveInHierarchy;

    public void OnStartupFinished() => StartRoutine(Hide());

    /// <summary>Asks the player to confirm a download of this size.</summary>
    public void ActivateAssetDownloadPopup(float totalMegabytes)
    {
        Show(_darkOverlayAnimator);
        Show(_assetDownloadConfirmationAnimator);
    }

    /// <summary>Called by the popup's button.</summary>
    public void OnAssetDownloadConfirmClick() => CloseDownloadPopup(OnAssetDownloadConfirmed);

    /// <summary>Called by the popup's button.</summary>
    public void OnAssetDownloadCancelClick() => CloseDownloadPopup(OnAssetDownloadCanceled);

    /// <summary>One of the callbacks is invoked for each document.</summary>
    public void ActivateLegalDocumentsConfirmationPopup(Action onLegalDocumentAcceptedCallback, Action onLegalDocumentSkippedCallback)
    {
        _gdprConfirmationDisplayElement.Initialize(onLegalDocumentAcceptedCallback, onLegalDocumentSkippedCallback);
        _gdprConfirmationDisplayElement.Show(true);
    }

    public void SetLegalDocumentUrl(string url) => _gdprConfirmationDisplayElement.SetLegalDocumentUrl(url);

    public void DisposeLegalDocumentsConfirmationPopup()
    {
        _gdprConfirmationDisplayElement.Show(false);
        _gdprConfirmationDisplayElement.Dispose();
    }

    private static void Show(Animator popup)
    {
        popup.Owner.SetActive(true);
        popup.SetBool(Visible, true);
    }

    private void CloseDownloadPopup(Action? answer)
    {
        _darkOverlayAnimator.Owner.SetActive(false);
        _assetDownloadConfirmationAnimator.Owner.SetActive(false);
        answer?.Invoke();
    }

    private IEnumerator Hide()
    {
        yield return null;
        yield return Wait.Seconds(HideDelay);
        _startupCanvas.SetActive(false);
    }
}
