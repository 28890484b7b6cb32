using Korvex.Utilities.AssetGroups.Config;
using Korvex.Vantor.System.AssetLoading;

namespace Korvex.Utilities.AssetInspectors;

/// <summary>The state that the asset inspector's components share.</summary>
public static class AssetInspectorSettings
{
    private static readonly HostValue<SceneObject?> _currentAssetObject = new(static () => null);

    /// <summary>Null while nothing is inspected.</summary>
    public static SceneObject? CurrentAssetObject
    {
        get => EngineObject.IsMissing(_currentAssetObject.Value) ? null : _currentAssetObject.Value;
        set => _currentAssetObject.Value = value;
    }
}

/// <summary>Puts the asset chosen by category, filter and address on the inspector's stand.</summary>
public sealed class AssetInspectorAssetSelector : Component
{
    [Authored] private Dropdown _categorySelectionDropdown = null!;
    [Authored] private Dropdown _assetSelectionDropdown = null!;
    [Authored] private TextField _filterInputField = null!;
    [Authored] private Transform _targetTransform = null!;
    [Authored] private AssetGroupConfig _config = null!;
    [Authored] private SceneObject? _noMatchNotice;

    private readonly Dictionary<int, AssetGroupCategory> _categorySelectionGroups = [];
    private AssetGroupCategory? _selectedGroup;
    private int _latestRequest;

    public event EventHandler<SceneObject>? AssetChanged;

    public static IEnumerable<string> GetAddressDropdownData(string? filter, AssetGroupCategory selectedGroup) =>
        selectedGroup.Addresses.Select(static asset => asset.address).Where(address => address.Contains(filter ?? "", StringComparison.OrdinalIgnoreCase));

    public void UpdateCategories()
    {
        _categorySelectionGroups.Clear();
        foreach (var (index, category) in _config.AssetCategories.Index()) _categorySelectionGroups[index] = category;
        _categorySelectionDropdown.ClearOptions();
        _categorySelectionDropdown.AddOptions(
            _config.AssetCategories.Select(static category => string.IsNullOrEmpty(category.DisplayName) ? category.CategoryName : category.DisplayName));
    }

    public void CategorySelected(int index)
    {
        _selectedGroup = _categorySelectionGroups[index];
        _filterInputField.SetTextWithoutNotify("");
        SetAssetSelectionOptions(null);
    }

    public void AssetFilterChanged(string filter) => SetAssetSelectionOptions(filter);

    public void SetAssetSelectionOptions(string? filter)
    {
        _assetSelectionDropdown.Close();
        _assetSelectionDropdown.ClearOptions();
        if (_selectedGroup is not null) _assetSelectionDropdown.AddOptions(GetAddressDropdownData(filter, _selectedGroup));
        _assetSelectionDropdown.Interactable = _assetSelectionDropdown.Options.Count > 0;
        _noMatchNotice?.SetActive(!_assetSelectionDropdown.Interactable);
        AssetsSelected(0);
    }

    public void AssetsSelected(int index)
    {
        var request = ++_latestRequest;
        Destroy(AssetInspectorSettings.CurrentAssetObject);
        AssetInspectorSettings.CurrentAssetObject = null;
        RedrawPicture();
        if (index >= _assetSelectionDropdown.Options.Count) return;

        Assets.Instantiate<SceneObject>(_assetSelectionDropdown.Options[index], _targetTransform, asset =>
        {
            // Typing a filter starts a load for each letter; all but the last would pile up on the stand.
            if (request != _latestRequest || IsDestroyed)
            {
                Destroy(asset);
                return;
            }

            AssetInspectorSettings.CurrentAssetObject = asset;
            AssetChanged?.Invoke(this, asset);
        });
    }

    /// <summary>
    /// On a slow driver the cached picture would keep traces of the old model until it has been refined. It is drawn anew for another
    /// background, even if only the background's alpha differs, which does not show.
    /// </summary>
    private static void RedrawPicture()
    {
        if (Camera.Main is { Background: var background } camera) camera.Background = background with { A = background.A < 1 ? 1 : 0.99f };
    }

    protected override void OnStarted()
    {
        _categorySelectionDropdown.OnValueChanged.AddListener(CategorySelected);
        _assetSelectionDropdown.OnValueChanged.AddListener(AssetsSelected);
        _filterInputField.OnValueChanged.AddListener(AssetFilterChanged);
        UpdateCategories();
        if (_categorySelectionGroups.Count > 0) CategorySelected(0);
    }
}
