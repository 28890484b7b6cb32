using Korvex.Engine.Ui;
using Korvex.Quendel.Core;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>Animates the fill amount of the image on its object, for progress bars.</summary>
public sealed class ImageFillTransition : BaseFloatTransition
{
    private Image? _image;

    private Image Image => _image ??= FindImage();

    public override float GetValue() => Image.FillAmount;

    public override void SetValue(float value) => Image.FillAmount = value;

    protected override void PrepareTransition() => _image = FindImage();

    private Image FindImage() => GetComponent<Image>() ?? throw new InvalidOperationException($"{this} needs an Image on its object.");
}
