/*
 * Hands the chosen id to the handler, reloads it and remembers the index for the next step. The
 * first entry is not applied on creation, so NextIdent begins with the second.
 */
using Korvex.Engine;

namespace Korvex.Quendel.UI.TextTools;

/// <summary>Steps the <see cref="LocaHandler"/> on its object through a list of ids, without wrapping around.</summary>
public sealed class LocaIdentSwitcher : Component
{
    [Authored] private List<string> _idents = [];
    private LocaHandler? _handler;
    private int _currentIndex;

    public void SwitchIdent(int index)
    {
        // A rejected index leaves the current one unchanged, so stepping past an end does nothing.
        if (_handler is null || index < 0 || index >= _idents.Count) return;
        _handler.LocaIdent = _idents[index];
        _handler.ReloadLoca();
        _currentIndex = index;
    }

    public void NextIdent() => SwitchIdent(_currentIndex + 1);

    public void PreviousIdent() => SwitchIdent(_currentIndex - 1);

    protected override void OnCreated()
    {
        _handler = GetComponent<LocaHandler>();
        for (var i = 0; i < _idents.Count; i++) _idents[i] = _idents[i]?.Trim(' ') ?? "";
    }
}
