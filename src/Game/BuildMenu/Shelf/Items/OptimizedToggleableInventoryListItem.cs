using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs.BaseEntryConfigs;
using Korvex.Vantor.Global.Loca.Data;

namespace Korvex.Vantor.Core.BuildInventory.DisplayElements.BaseDisplayElements;

/// <summary>An item view with a toggle, an icon and a label. The toggles of one display share the group on its content.</summary>
public abstract class OptimizedToggleableInventoryListItem<TEntryConfig, TResource> : OptimizedResourceListItem<TEntryConfig, TResource>
    where TEntryConfig : ToggleableResourceBuildEntryConfig<TResource>
{
    [Authored] private AnimatedToggle? _toggle;
    [Authored] private Image _icon = null!;
    [Authored] private Label _primaryLabel = null!;

    /// <summary>Covers the mark of a chosen tile; see <see cref="ToggleableResourceBuildEntryConfig{TResource}.IsLastChoice"/>.</summary>
    [Authored] private SceneObject _lastChoiceMark = null!;

    private ToggleGroup? _toggleGroup;

    public event Action<bool, int, TResource>? OnToggled;

    private AnimatedToggle Toggle =>
        _toggle ??= GetComponent<AnimatedToggle>() ?? throw new InvalidOperationException($"{this} needs an AnimatedToggle.");

    public override void OnUiUpdate(BuildEntryConfig item)
    {
        base.OnUiUpdate(item);
        var entry = (TEntryConfig)item;
        SetToggleState(entry.Toggled);
        _lastChoiceMark.SetActive(entry is { Toggled: true, IsLastChoice: true });
        OnToggled += entry.OnToggle;
        OnToggled += entry.OnToggleGroupUpdate;
        Toggle.Group = _toggleGroup ??= Container?.GetComponent<ToggleGroup>();
    }

    public override void Reset()
    {
        OnToggled = null;
        Toggle.Group = null;
        SetToggleState(false);
        _lastChoiceMark.SetActive(false);
    }

    /// <summary>Does not raise <see cref="OnToggled"/>.</summary>
    public void SetToggleState(bool isOn)
    {
        Toggle.SetIsOnWithoutNotify(isOn);
        Toggle.UpdateState();
    }

    public void SetInteractable(bool interactable) => Toggle.Interactable = interactable;

    /// <summary>Bound to the toggle's value change in the item template.</summary>
    public void OnValueChanged(bool selected)
    {
        _lastChoiceMark.SetActive(false);
        OnToggled?.Invoke(selected, Index, Resource);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Toggle.OnClick.AddListener(TakeUpLastChoice);
    }

    protected void SetIcon(Sprite? sprite) => ShowIcon(_icon, sprite);

    protected void SetPlainLabel(string text) => _primaryLabel.Text = text;

    protected void SetLabel(string? locaId) =>
        _primaryLabel.Text = string.IsNullOrEmpty(locaId) ? "" : DataReaders.Cache.Require<LocaDataReader>().Tr(locaId);

    /// <summary>The click is about to flip the toggle, which has to end up on.</summary>
    private void TakeUpLastChoice()
    {
        if (_lastChoiceMark.IsActive) Toggle.SetIsOnWithoutNotify(false);
    }
}
