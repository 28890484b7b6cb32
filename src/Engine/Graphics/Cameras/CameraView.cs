using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>A camera's matrices and culled draw list for this frame. The host renders it; tests can inspect it.</summary>
public sealed class CameraView(Camera camera)
{
    public Camera Camera => camera;

    public DrawList List { get; } = new();

    public Matrix4x4 View { get; private set; }

    public Matrix4x4 Projection { get; private set; }

    public Matrix4x4 ViewProjection { get; private set; }

    public Vector3 Position { get; private set; }

    public Vector3 Forward { get; private set; }

    /// <summary>Drawn over this view, in order.</summary>
    public List<CameraView> Overlays { get; } = [];

    internal void Cull()
    {
        View = camera.View;
        Projection = camera.Projection;
        ViewProjection = View * Projection;
        Position = camera.Transform.Position;
        Forward = camera.Transform.Forward;
        List.Clear();
        DrawnWorld.Current.Collect(List, new Frustum(ViewProjection), camera.LayerMask, Position);
        DrawListContributors.Current.Collect(this);
        List.Sort();
    }
}
