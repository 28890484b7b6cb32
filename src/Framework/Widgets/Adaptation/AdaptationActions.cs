using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.Utilities.ScreenAdaptationManagement;

/// <summary>A change of layout for a class of display.</summary>
public interface IAdaptationAction
{
    void Invoke();
}

/// <summary>Fits a rectangle that stretches over the whole canvas to the safe area, and then adds the offsets.</summary>
public sealed class RectTransformSafeAreaAdaptationAction : IAdaptationAction
{
    [Authored] private RectTransform _targetRectTransform = null!;
    [Authored] private RectTransform _rootCanvasRectTransform = null!;
    [Authored] private Vector2 _deltaSizeOffset;
    [Authored] private Vector2 _anchoredPositionOffset;

    public void Invoke()
    {
        var safeArea = ScreenAdaptationRecognizer.SafeArea;
        var canvasSize = _rootCanvasRectTransform.SizeDelta;
        var scale = canvasSize / ScreenAdaptationRecognizer.ScreenSize;
        var sizeDelta = scale * safeArea.Size - canvasSize;
        _targetRectTransform.SizeDelta = sizeDelta + _deltaSizeOffset;
        _targetRectTransform.AnchoredPosition = scale * safeArea.Position + sizeDelta / 2 + _anchoredPositionOffset;
    }
}

/// <summary>Moves an object.</summary>
public sealed class TransformLocalPositionSetAction : IAdaptationAction
{
    [Authored] private Transform _targetTransform = null!;
    [Authored] private Vector3 _localPosition;

    public void Invoke() => _targetTransform.LocalPosition = _localPosition;
}

/// <summary>Moves and resizes a rectangle. A value of (0, 0) is ignored.</summary>
public sealed class SetRectTransformAction : IAdaptationAction
{
    [Authored] private RectTransform _targetRectTransform = null!;
    [Authored] private Vector2 _sizeDelta;
    [Authored] private Vector2 _anchoredPosition;

    public void Invoke()
    {
        if (!IsZero(_anchoredPosition)) _targetRectTransform.AnchoredPosition = _anchoredPosition;
        if (!IsZero(_sizeDelta)) _targetRectTransform.SizeDelta = _sizeDelta;
    }

    private static bool IsZero(Vector2 value) => Vectors.Same(new Vector3(value, 0), Vector3.Zero);
}
