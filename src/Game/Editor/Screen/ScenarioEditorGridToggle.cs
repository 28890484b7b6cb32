using System.Globalization;
using Korvex.Landscape;

namespace Korvex.Vantor.ScenarioEditor.UI;

/// <summary>Shows grid lines on the land and rotates them. It gives each loaded land the material that can draw them.</summary>
public sealed class ScenarioEditorGridToggle : Component, IController
{
    private const string Angle = "_Angle";
    private const string LinesKeyword = "_VIEWDEBUGLINES_ON";

    [Authored] private Material? _terrainMaterial;
    [Authored] private Slider? _slider;
    [Authored] private Label? _sliderValueDisplay;

    public void InitializeController(ServiceLocator services)
    {
        // The land adds its renderer when it is built, which may be later.
        if (_terrainMaterial is not null && Find.First<LandModel>() is { } land)
            (land.GetComponent<MeshRenderer>() ?? land.Owner.AddComponent<MeshRenderer>()).SetMaterials([_terrainMaterial]);
    }

    /// <param name="newValue">Degrees.</param>
    public void OnSliderValueChanged(float newValue)
    {
        if (_terrainMaterial is null) return;

        _terrainMaterial.Values.SetFloat(Angle, float.DegreesToRadians(newValue));
        _sliderValueDisplay?.Text = string.Create(CultureInfo.InvariantCulture, $"{newValue:00}°");
    }

    public void ShowGrid() => _terrainMaterial?.Keywords.Add(LinesKeyword);

    public void HideGrid() => _terrainMaterial?.Keywords.Remove(LinesKeyword);

    /// <summary>Bound to the grid switch.</summary>
    public void SetGridVisible(bool visible)
    {
        if (visible) ShowGrid();
        else HideGrid();
    }

    protected override void OnCreated()
    {
        if (_slider is not null) OnSliderValueChanged(_slider.Value);
    }

    protected override void OnDestroyed() => HideGrid();
}
