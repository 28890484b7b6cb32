using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Vantor.Global.UI;

/// <summary>Scales its object down while it is wider than a limit. Keeps a purse full of long numbers off the title.</summary>
public sealed class ShrinkToWidth : Component
{
    [Authored] private float _maxWidth = 1;

    protected override void OnRectChanged() =>
        Transform.LocalScale = new Vector3(_maxWidth / MathF.Max(_maxWidth, ((RectTransform)Transform).Size.X));
}
