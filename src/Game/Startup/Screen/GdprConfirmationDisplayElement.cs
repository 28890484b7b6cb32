using Korvex.Quendel.UI.Widgets;

namespace Korvex.Vantor.Startup;

/// <summary>
/// Shows the legal documents that the player has to accept, one after the other. A document can be accepted only once its text is
/// shown; one that fails to load can only be skipped.
/// </summary>
public sealed class GdprConfirmationDisplayElement : Component, IDisposable
{
    [Authored] private WebPagePanel? _webView;
    [Authored] private AnimatedButton _acceptButton = null!;
    [Authored] private SceneObject _skipButton = null!;
    [Authored] private CanvasGroup _loadingSign = null!;

    private Action? _onLegalDocumentAccepted;
    private Action? _onLegalDocumentSkipped;

    public void Initialize(Action onLegalDocumentAccepted, Action onLegalDocumentSkipped)
    {
        _onLegalDocumentAccepted = onLegalDocumentAccepted;
        _onLegalDocumentSkipped = onLegalDocumentSkipped;
    }

    public void Show(bool value)
    {
        Owner.SetActive(value);
        _loadingSign.Alpha = value ? 0 : 1;
        if (value) _webView?.Show();
        else _webView?.Hide();
    }

    public void SetLegalDocumentUrl(string url)
    {
        _acceptButton.Owner.SetActive(true);
        _acceptButton.Interactable = false;
        _webView?.Load(url, OnPageFinished);
    }

    /// <summary>Called by the button, which is then disabled until the next document is shown.</summary>
    public void AcceptLegalDocument()
    {
        _acceptButton.Interactable = false;
        _onLegalDocumentAccepted?.Invoke();
    }

    /// <summary>Called by the button that replaces the accept button after a failure.</summary>
    public void SkipLegalDocument()
    {
        _skipButton.SetActive(false);
        _onLegalDocumentSkipped?.Invoke();
    }

    public void Dispose()
    {
        if (!IsMissing(_webView)) Destroy(_webView.Owner);
        _webView = null;
    }

    private void OnPageFinished(bool isShown)
    {
        _acceptButton.Interactable = isShown;
        _acceptButton.Owner.SetActive(isShown);
        _skipButton.SetActive(!isShown);
        if (isShown) EventSystem.Current.RequireNewClick();
    }
}
