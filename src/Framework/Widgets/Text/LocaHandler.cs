using System.Collections;
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Library.Localization;
using Korvex.Quendel.Core;

namespace Korvex.Quendel.UI.TextTools;

/// <summary>Fills the label on its object with the text of a localization id, as soon as the localization service is bound.</summary>
public sealed class LocaHandler : Component
{
    [Authored] private string _locaIdent = "";
    private Label? _label;
    private RoutineHandle? _wait;

    /// <summary>Shown at the next <see cref="ReloadLoca"/>. An empty id keeps the label's text.</summary>
    public string LocaIdent
    {
        get => _locaIdent;
        set => _locaIdent = value;
    }

    public void ReloadLoca()
    {
        _label ??= GetComponent<Label>();
        if (_label is null) return;
        if (FindService() is { } service) DoUpdateText(service);
        else if (IsActiveAndEnabled && _wait is not { IsRunning: true }) _wait = StartRoutine(WaitForService());
    }

    public void DoUpdateText(ILocaService service)
    {
        if (_label is not null && !string.IsNullOrEmpty(_locaIdent)) _label.Text = service.Tr(_locaIdent);
    }

    protected override void OnStarted() => ReloadLoca();

    // Deactivating the object ends its routines, so an unfinished wait has to be started again.
    protected override void OnEnabled()
    {
        if (_wait is not null) ReloadLoca();
    }

    private static ILocaService? FindService() => QuendelContainer.TryGet<ILocaService>(out var service) ? service : null;

    private IEnumerator WaitForService()
    {
        while (FindService() is null) yield return null;
        _wait = null;
        ReloadLoca();
    }
}
