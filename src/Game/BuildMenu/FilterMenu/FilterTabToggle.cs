using Korvex.Vantor.Core.FilterMenu.Data;

namespace Korvex.Vantor.Core.FilterMenu.DisplayElements;

/// <summary>A component next to a tab's toggle that identifies the tab to the filter menu.</summary>
public abstract class FilterTabToggleBase<T> : Component
    where T : struct, Enum
{
    [Authored] private T _targetFilterTab = default;

    public event Action<T, bool>? OnToggled;

    public T TargetFilterTab => _targetFilterTab;

    /// <summary>Bound to the toggle's value change.</summary>
    public void OnToggleValueChange(bool isOn) => OnToggled?.Invoke(_targetFilterTab, isOn);
}

/// <summary>Tells <c>FilterMenuController</c> which of its tabs a toggle opens.</summary>
public sealed class FilterTabToggle : FilterTabToggleBase<FilterTab>;
