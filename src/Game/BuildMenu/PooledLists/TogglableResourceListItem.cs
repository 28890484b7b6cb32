using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Global.Loca.Data;

namespace Korvex.Vantor.Core.Shared.DisplayElements;

/// <summary>Base of the toggle items of pooled lists, such as the tags of the filter menu.</summary>
public abstract class TogglableResourceListItem<TResourceRef> : Component, ITogglableResourceListItem<TResourceRef>
{
    [Authored] private AnimatedToggle _toggle = null!;
    private LocaDataReader? _locaReader;

    public event Action<bool, TResourceRef>? OnToggled;

    public TResourceRef Resource { get; private set; } = default!;

    protected LocaDataReader LocaReader => _locaReader ??= DataReaders.Cache.Require<LocaDataReader>();

    public virtual void Initialize(TResourceRef resourceRef) => Resource = resourceRef;

    /// <summary>A change is reported to <see cref="OnToggled"/> like a click.</summary>
    public virtual void SetToggleState(bool isOn)
    {
        if (_toggle.IsOn == isOn) return;
        _toggle.IsOn = isOn;
        _toggle.UpdateState();
    }

    public virtual void SetInteractable(bool interactable) => _toggle.Interactable = interactable;

    public virtual void Reset() => OnToggled = null;

    /// <summary>Bound to the toggle's value change in the item template.</summary>
    public void OnValueChanged(bool selected) => OnToggled?.Invoke(selected, Resource);

    public void SetToggleGroup(ToggleGroup? toggleGroup) => _toggle.Group = toggleGroup;
}
