using Korvex.Engine;
using Korvex.Vantor.Core.FilterMenu.Data;

namespace Korvex.Vantor.Core.FilterMenu.DisplayElements;

/// <summary>Sits beside a tab's toggle and tells the filter menu which tab it stands for.</summary>
public abstract class FilterTabToggleBase<T> : Component
    where T : struct, Enum
{
    [Authored] private T _targetFilterTab = default;

    public event Action<T, bool>? OnToggled;

    public T TargetFilterTab => _targetFilterTab;

    /// <summary>Bound to the toggle's value change.</summary>
    public void OnToggleValueChange(bool isOn) => OnToggled?.Invoke(_targetFilterTab, isOn);
}

/// <summary>A tab of the game's filter menu.</summary>
public sealed class FilterTabToggle : FilterTabToggleBase<FilterTab>;
