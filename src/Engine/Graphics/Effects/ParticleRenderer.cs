/*
 * Turns the live particles of a ParticleSystem into quads, without simulating anything itself.
 * Enabling looks up the system and registers with one of two registries, depending on the object's
 * transform. World drawing then adds camera-facing instances to a view's draw list, while canvas
 * drawing writes vertices and triangles into a UI mesh.
 */
using System.Numerics;
using Korvex.Engine.Ui;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Draws the particles of the system on the same object: among the canvases (by sorting layer and order) if the object has a
/// RectTransform, otherwise in the world.
/// </summary>
public sealed class ParticleRenderer : Renderer, IDrawListContributor, IBetweenCanvases
{
    [Authored] private string _sortingLayer = "";
    [Authored] private int _sortingOrder;
    [Authored] private Texture? _texture;
    private ParticleSystem? _particles;
    private Material? _standard;

    public string SortingLayer { get => _sortingLayer; set => _sortingLayer = value; }

    public int SortingOrder { get => _sortingOrder; set => _sortingOrder = value; }

    /// <summary>If null, particles are soft dots in the world and squares on a canvas.</summary>
    public Texture? MainTexture { get => _texture; set => _texture = value; }

    private bool IsOnCanvas => Transform is RectTransform;

    public void AddTo(CameraView view)
    {
        // The mask has one bit per layer, so layer 3 tests the value 8.
        if (_particles is null || _particles.Count == 0 || (view.Camera.LayerMask & (1 << Owner.Layer)) == 0) return;
        if (IsMissing(_standard)) _standard = Billboards.NewMaterial(_texture);
        var material = Material ?? _standard;
        var particles = _particles.Particles;
        // All particles form one item, sorted by the object's distance, so they are not ordered
        // among themselves. The spans point into the list's reused arrays, so the loop must write
        // each placement and tint, or old values would show.
        view.List.AddMany(Billboards.Quad, material, particles.Length, Vector3.Distance(view.Position, Transform.Position),
            out var placements, out var tints);
        var (right, up) = (view.Camera.Transform.Right, view.Camera.Transform.Up);
        for (var i = 0; i < particles.Length; i++)
        {
            ref readonly var particle = ref particles[i];
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(particle.Rotation));
            // Turns the camera's axes within the screen plane: at 90 degrees the right edge
            // becomes up and the up edge becomes minus right. The quad is one unit wide, so Size
            // is the full edge length.
            placements[i] = Billboards.Place(particle.Position, (right * cos + up * sin) * particle.Size,
                (up * cos - right * sin) * particle.Size);
            tints[i] = particle.Color.ToVector() * new Vector4(1, 1, 1, particle.Alpha);
        }
    }

    public void AddTo(UiMesh mesh)
    {
        if (_particles is null) return;
        var scale = Transform.Scale.X;
        foreach (ref readonly var particle in _particles.Particles)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(particle.Rotation));
            // Corners lie half an edge from the centre: size 10 at scale 2 gives 10, a square 20
            // wide. Only the X scale counts.
            var half = particle.Size * scale * 0.5f;
            var (x, y) = (new Vector3(cos, sin, 0) * half, new Vector3(-sin, cos, 0) * half);
            var color = particle.Color.WithAlpha(particle.Color.A * particle.Alpha);
            // The triangles use first to first + 3, so the four vertices must be added
            // consecutively and in this order around the square.
            var first = mesh.AddVertex(particle.Position - x - y, color, new Vector2(0, 0));
            mesh.AddVertex(particle.Position - x + y, color, new Vector2(0, 1));
            mesh.AddVertex(particle.Position + x + y, color, new Vector2(1, 1));
            mesh.AddVertex(particle.Position + x - y, color, new Vector2(1, 0));
            mesh.AddTriangle(first, first + 1, first + 2);
            mesh.AddTriangle(first + 2, first + 3, first);
        }
    }

    protected override void OnEnabled()
    {
        _particles = GetComponent<ParticleSystem>();
        if (IsOnCanvas) ScreenGeometry.Current.Add(this);
        else DrawListContributors.Current.Add(this);
    }

    protected override void OnDisabled()
    {
        // Leaves both registries, whichever one was joined, so this does not depend on the
        // transform's type.
        ScreenGeometry.Current.Remove(this);
        DrawListContributors.Current.Remove(this);
    }

    protected override void OnAppearanceChanged()
    {
    }
}
