namespace Korvex.Engine.Ui;

/// <summary>Keeps at most one of its toggles on; unless all may be off, the last one stays on.</summary>
public sealed class ToggleGroup : Component
{
    [Authored("_allowSwitchOff")] private bool _allMayBeOff;
    private readonly List<Toggle> _toggles = [];

    public bool AllowSwitchOff
    {
        get => _allMayBeOff;
        set => _allMayBeOff = value;
    }

    internal void Add(Toggle toggle)
    {
        if (_toggles.Contains(toggle)) return;

        // A toggle that was never active is destroyed without its hook, so it could not leave by itself.
        _toggles.RemoveAll(static other => other.IsDestroyed);
        _toggles.Add(toggle);
    }

    internal void Remove(Toggle toggle) => _toggles.Remove(toggle);

    internal bool MaySwitchOff(Toggle toggle)
    {
        if (_allMayBeOff) return true;
        foreach (var other in _toggles)
            if (other.IsOn && !ReferenceEquals(other, toggle)) return true;
        return false;
    }

    internal void SwitchOthersOff(Toggle toggle, bool notify)
    {
        for (var i = 0; i < _toggles.Count; i++)
            if (!ReferenceEquals(_toggles[i], toggle)) _toggles[i].SwitchOff(notify);
    }
}
