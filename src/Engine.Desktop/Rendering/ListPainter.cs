using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>Draws the items of draw lists with their materials. Uniforms shared by a pass are set once for each program.</summary>
internal sealed class ListPainter(GpuResources resources, Action<GpuProgram> setPassUniforms)
{
    /// <summary>Meshes this large, such as the land, are drawn last, when most of what hides them has filled the depth buffer.</summary>
    private const float LargeMesh = 60;

    private const int TrianglesPerBatch = 12_000;

    private readonly InstanceBuffer _instances = new();
    private readonly HashSet<GpuProgram> _prepared = [];
    private GpuProgram? _program;
    private DrawList _list = null!;
    private ShaderPass _pass;
    private Matrix4x4 _culling;
    private int _unsubmitted;

    /// <summary>Whether a shader of the current pass depends on the time.</summary>
    public bool IsAnimated { get; private set; }

    /// <summary>
    /// How far simplified meshes may deviate, in metres for each metre of depth, or in metres in an orthographic view. 0 draws
    /// the original meshes, but prepares their simplified copies; null does neither.
    /// </summary>
    public float? Tolerance { get; set; }

    /// <summary>Starts a pass. Chunks of large meshes outside the <paramref name="culling"/> view are skipped.</summary>
    public void Begin(DrawList list, ShaderPass pass, in Matrix4x4 culling)
    {
        _instances.Upload(list);
        _prepared.Clear();
        _program = null;
        _list = list;
        _pass = pass;
        _culling = culling;
        IsAnimated = false;
    }

    public void DrawOpaque()
    {
        Gl.SetDepth(tests: true, writes: true);
        Gl.SetBlending(Blending.None);
        // An open mesh that faces away from the sun still casts a shadow in the full look.
        var mayCull = _pass != ShaderPass.Own && (_pass != ShaderPass.Shadow || Tolerance is not null);
        foreach (var item in _list.Opaque)
            if (!IsLarge(item)) Draw(item, mayCull);
        foreach (var item in _list.Opaque)
            if (IsLarge(item)) Draw(item, mayCull);
    }

    public void DrawTransparent()
    {
        if (_list.Transparent.Count == 0) return;
        Gl.SetDepth(tests: true, writes: false);
        Gl.SetBlending(Blending.StraightAlpha);
        foreach (var (item, _) in _list.Transparent) Draw(item, mayCull: false);
    }

    public void Release() => _instances.Release();

    private static bool IsLarge(in DrawItem item) => item.Mesh.Bounds.Size.LengthSquared() > LargeMesh * LargeMesh;

    private static bool IsAnyMirrored(ReadOnlySpan<Matrix4x4> placements)
    {
        foreach (ref readonly var placement in placements)
            if (placement.GetDeterminant() < 0) return true;
        return false;
    }

    /// <summary>In units of the mesh, so a scaled-up instance counts as nearer.</summary>
    private float NearestDepth(ReadOnlySpan<Matrix4x4> placements)
    {
        var nearest = float.MaxValue;
        foreach (ref readonly var placement in placements)
            nearest = Math.Min(nearest, Vector4.Transform(placement.Translation, _culling).W / Math.Max(placement.Y.Length(), 0.01f));
        return nearest;
    }

    private void Draw(in DrawItem item, bool mayCull)
    {
        if (resources.CompilesLeft is not null && !ProgramSet.IsCompiled(item.Material, _pass) && --resources.CompilesLeft < 0) return;
        var program = ProgramSet.For(item.Material, _pass);
        if (!ReferenceEquals(program, _program))
        {
            program.Use();
            _program = program;
            if (_prepared.Add(program)) setPassUniforms(program);
            IsAnimated |= program.Has(Uniforms.Time);
        }

        GpuResources.SetMaterial(program, item.Material, item.Block);
        var mesh = GpuResources.Upload(item.Mesh);
        var placements = _list.Placements.Slice(item.First, item.Count);
        Gl.SetCulling(mayCull && mesh.CanCullBackFaces && !IsAnyMirrored(placements));
        // Other shaders may move vertices, which the simplifier cannot know.
        if (Tolerance is { } tolerance && !item.IsMoving && ReferenceEquals(item.Material.Shader, StandardShaders.Town))
            mesh = resources.Coarsen(mesh, item.Mesh, tolerance * NearestDepth(placements));
        Frustum? visible = item.Count == 1 ? new Frustum(placements[0] * _culling) : null;
        // A software driver keeps the memory of its largest batches, so split large instance counts over several calls.
        var perCall = Gl.IsSoftware ? Math.Max(1, TrianglesPerBatch / 2 / Math.Max(1, mesh.Triangles)) : item.Count;
        for (var done = 0; done < item.Count; done += perCall)
        {
            _unsubmitted += mesh.Draw(item.Part, _instances, item.First + done, Math.Min(perCall, item.Count - done), visible);
            resources.DrawCalls++;
            if (_unsubmitted < TrianglesPerBatch) continue;
            _unsubmitted = 0;
            Gl.SubmitBatch();
        }
    }
}
