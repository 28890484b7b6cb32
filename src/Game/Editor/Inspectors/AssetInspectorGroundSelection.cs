namespace Korvex.Utilities.AssetInspectors;

/// <summary>Shows one of the asset inspector's grounds.</summary>
public sealed class AssetInspectorGroundSelection : Component
{
    [Authored] private Dropdown _groundDropdown = null!;

    /// <summary>Its children are the grounds, in the dropdown's order.</summary>
    [Authored] private Transform _groundParentTransform = null!;

    public void GroundSelected(int index)
    {
        var grounds = _groundParentTransform.Owner.Children;
        for (var i = 0; i < grounds.Count; i++) grounds[i].SetActive(i == index);
    }

    protected override void OnCreated()
    {
        _groundDropdown.OnValueChanged.AddListener(GroundSelected);
        GroundSelected(0);
    }
}
