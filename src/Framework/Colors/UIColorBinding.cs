using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.ColorManager.UI;

/// <summary>Colours the graphic on its object from the palette.</summary>
[SingleOnObject]
public sealed class UIColorBinding : ColorBinding
{
    private Graphic? _targetGraphic;

    public override void UpdateColor(ColorData colorData)
    {
        SelectedIndex = colorData.Index;
        // A group may call this before the component's own creation step.
        _targetGraphic ??= GetComponent<Graphic>();
        _targetGraphic?.Color = ApplyAlpha ? colorData.Color : colorData.Color.WithAlpha(_targetGraphic.Color.A);
    }

    protected override void OnCreated()
    {
        _targetGraphic = GetComponent<Graphic>();
        if (_targetGraphic is not null) base.OnCreated();
        else
            QuendelLogger.Instance.Warn(
                $"{nameof(UIColorBinding)} - Awake: There is no {nameof(Label)}/{nameof(Image)}/{nameof(RawImage)} component attached!");
    }
}
