using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>The unit of a curvature. In every unit 0 means straight.</summary>
public enum CurvatureMode
{
    /// <summary>Degrees per unit of length.</summary>
    RelativeAngle = 0,

    Radius = 1,

    /// <summary>Degrees across the whole width.</summary>
    AbsoluteAngle = 2,
}

/// <summary>Deforms a graphic along a circular arc. Rich labels are bent glyph by glyph.</summary>
[SingleOnObject]
public sealed class BendCanvasElement : MeshEffect
{
    private const double DegreesPerRadian = 180 / Math.PI;

    [Authored] private CurvatureMode _mode;
    [Authored] private float _savedProperty;
    private RichLabel? _text;

    /// <summary>Changing it keeps the curve.</summary>
    public CurvatureMode Mode
    {
        get => _mode;
        set
        {
            _savedProperty = Get(value);
            _mode = value;
        }
    }

    public float RelativeCurvature
    {
        get => Get(CurvatureMode.RelativeAngle);
        set => Set(CurvatureMode.RelativeAngle, value);
    }

    public float AbsoluteCurvature
    {
        get => Get(CurvatureMode.AbsoluteAngle);
        set => Set(CurvatureMode.AbsoluteAngle, value);
    }

    public float Radius
    {
        get => Get(CurvatureMode.Radius);
        set => Set(CurvatureMode.Radius, value);
    }

    /// <summary>The radii of the bottom and the top edge.</summary>
    public (double Inner, double Outer) DistanceExtends => (Radius - Rect.Height / 2.0, Radius + Rect.Height / 2.0);

    /// <summary>The angles of the left and the right edge, in radians.</summary>
    public Vector2 AngleExtends => new Vector2(1, -1) * (Radius == 0 ? MathF.PI : Rect.Width / (2 * Radius));

    private Rect Rect => ((RectTransform)Transform).Rect;

    public static double FromModeToRelative(double value, CurvatureMode mode, double width) => mode switch
    {
        _ when value == 0 => 0,
        CurvatureMode.Radius => DegreesPerRadian / value,
        CurvatureMode.AbsoluteAngle => width == 0 ? 0 : value / width,
        _ => value,
    };

    public static double FromRelativeToMode(double value, CurvatureMode mode, double width) => mode switch
    {
        _ when value == 0 => 0,
        CurvatureMode.Radius => DegreesPerRadian / value,
        CurvatureMode.AbsoluteAngle => value * width,
        _ => value,
    };

    public static Vector2 GetRelativePositionToRect(Vector2 position, Vector2 rectMin, Vector2 size) => (position - rectMin) / size;

    public static double Lerp(double a, double b, double t) => a + (b - a) * t;

    public double ConvertModeToMode(double value, CurvatureMode from, CurvatureMode to) =>
        from == to ? value : FromRelativeToMode(FromModeToRelative(value, from, Rect.Width), to, Rect.Width);

    public void SetDirty() => MarkDirty();

    public override void ModifyMesh(UiMesh mesh) => ModifyVertices(mesh.Vertices);

    /// <summary>Bends the positions in place. Nothing changes while the element is straight or has no width.</summary>
    public void ModifyVertices(Span<UiVertex> vertices)
    {
        if (Radius == 0 || Rect.Width == 0) return;
        var center = Rect.Center;
        var radius = Radius;
        foreach (ref var vertex in vertices) vertex.Position = CalculateNewPosition(vertex.Position, center, radius);
    }

    protected override void OnEnabled()
    {
        // Rich labels take no mesh effects, but report every change that would rebuild their mesh.
        _text = GetComponent<RichLabel>();
        _text?.VerticesDirty += RebuildText;
        base.OnEnabled();
    }

    protected override void OnDisabled()
    {
        _text?.VerticesDirty -= RebuildText;
        base.OnDisabled();
    }

    private static Vector3 CalculateNewPosition(Vector3 position, Vector2 center, double radius)
    {
        // In double precision: a gentle curve has a radius that is huge against the offsets.
        var angle = (position.X - center.X) / radius;
        var distance = radius + (position.Y - center.Y);
        return new Vector3((float)(distance * Math.Sin(angle)), (float)(distance * Math.Cos(angle) - radius), 0);
    }

    private float Get(CurvatureMode unit) => (float)ConvertModeToMode(_savedProperty, _mode, unit);

    private void Set(CurvatureMode unit, float value)
    {
        _savedProperty = (float)ConvertModeToMode(value, unit, _mode);
        SetDirty();
    }

    private void RebuildText()
    {
        if (IsMissing(_text)) return;
        _text.Regenerate();
        for (var i = 0; i < _text.GlyphMeshes.Count; i++) ModifyMesh(_text.GlyphMeshes[i]);
        _text.ShowVertices();
    }
}
