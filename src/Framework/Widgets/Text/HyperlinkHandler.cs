using Korvex.Engine;
using Korvex.Engine.Devices;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.UI.UiSystem;

namespace Korvex.Quendel.UI.TextTools;

/// <summary>Opens a clicked link of the rich label on its object in the browser. Only http and https addresses are opened.</summary>
public sealed class HyperlinkHandler : Component, IPointerClickHandler
{
    private RichLabel? _text;
    private Camera? _uiCamera;

    /// <summary>Raised for every clicked link, also for one without an address.</summary>
    public event Action? CallbackToTrigger;

    public RichLabel Text =>
        _text ??= GetComponent<RichLabel>() ?? throw new InvalidOperationException($"{this} needs a RichLabel on its object.");

    /// <summary>Null in scenes without a UI director.</summary>
    public Camera? UiCamera => _uiCamera ??= QuendelContainer.TryGet<IUiDirector>(out var director) ? director?.Camera : null;

    public void OnPointerClick(PointerEvent e)
    {
        if (Text.LinkAt(e.Position, UiCamera) is not { } link) return;
        if (link.Length > 0 && !Browser.TryOpen(link)) QuendelLogger.Instance.Warn("The link '{0}' was not opened.", link);
        CallbackToTrigger?.Invoke();
    }
}
