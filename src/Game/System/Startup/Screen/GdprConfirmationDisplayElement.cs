using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.UI.Widgets;

namespace Korvex.Vantor.Startup;

/// <summary>Shows the legal documents that the player has to accept, one after the other.</summary>
public sealed class GdprConfirmationDisplayElement : Component, IDisposable
{
    [Authored] private WebPagePanel? _webView;
    [Authored] private AnimatedButton _acceptButton = null!;
    [Authored] private CanvasGroup _loadingSign = null!;

    private Action? _onLegalDocumentAccepted;

    public void Initialize(Action onLegalDocumentAccepted) => _onLegalDocumentAccepted = onLegalDocumentAccepted;

    public void Show(bool value)
    {
        Owner.SetActive(value);
        _loadingSign.Alpha = value ? 0 : 1;
        if (value) _webView?.Show();
        else _webView?.Hide();
    }

    public void SetLegalDocumentUrl(string url)
    {
        _acceptButton.Interactable = true;
        _webView?.Load(url);
    }

    /// <summary>
    /// Called by the button, which is then disabled until the next document, so that a double click accepts only one.
    /// </summary>
    public void AcceptLegalDocument()
    {
        _acceptButton.Interactable = false;
        _onLegalDocumentAccepted?.Invoke();
    }

    public void Dispose()
    {
        if (!IsMissing(_webView)) Destroy(_webView.Owner);
        _webView = null;
    }
}
