using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>A snapshot of a camera. The cached path keeps drawing with the snapshot that its image was made from.</summary>
internal readonly record struct ViewState(
    Matrix4x4 ViewProjection, Vector3 Position, Vector3 Forward, float ViewScale, float Far, int Layers, ClearMode ClearMode, Color Background)
{
    private const float TolerancePixels = 0.4f;

    /// <summary>The distance along the view to the ground plane; null when the camera does not look down.</summary>
    public float? FocusDistance => Forward.Y < -0.05f ? Math.Min(-Position.Y / Forward.Y, Far) : null;

    public static ViewState Of(CameraView view)
    {
        var camera = view.Camera;
        return new ViewState(view.ViewProjection, view.Position, view.Forward, view.Projection.M22, camera.Far, camera.LayerMask,
            camera.ClearMode, camera.ClearMode == ClearMode.Color ? camera.Background : Color.Clear);
    }

    /// <summary>
    /// True if both views match within a fraction of a pixel. A damped camera keeps creeping long after it appears to have
    /// stopped.
    /// </summary>
    public bool IsApproximately(in ViewState other, Vector2 size)
    {
        if (Layers != other.Layers || ClearMode != other.ClearMode || Background != other.Background) return false;
        if (ViewProjection == other.ViewProjection) return true;
        if (FocusDistance is not (> 0 and var distance)) return false;
        var reach = distance / Math.Max(ViewScale, 2);
        for (var i = 0; i < 4; i++)
        {
            var probe = Position + Forward * distance + new Vector3((i & 1) == 0 ? -reach : reach, 0, (i & 2) == 0 ? -reach : reach);
            var (a, b) = (Vector4.Transform(probe, ViewProjection), Vector4.Transform(probe, other.ViewProjection));
            var shift = (new Vector2(a.X, a.Y) / a.W - new Vector2(b.X, b.Y) / b.W) * size / 2;
            if (!(shift.Length() < TolerancePixels)) return false;
        }

        return true;
    }
}
