/*
 * Turns shown world canvases into draw-list entries, one per batch, for the camera view passed to
 * AddTo. A CanvasMesh is cached per CanvasGeometry and refilled only when the geometry's version
 * changes, so several views can share it. Update has to run before the mesh and its property
 * blocks are read, because it creates the blocks that AddTo indexes by batch. The batches share
 * one material; texture and overlay colour travel in the blocks.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>Adds world-space canvases to the cameras' transparent queue. Masks have no effect on them.</summary>
internal sealed class WorldCanvases : IDrawListContributor
{
    /// <summary>A depth bias that keeps the batches of one canvas in order.</summary>
    private const float BatchDepthBias = 0.001f;

    private static readonly int _texture = ShaderNames.Id("_MainTex");
    private static readonly int _isPremultiplied = ShaderNames.Id("isPremultiplied");
    private static readonly int _overlay = ShaderNames.Id("_ColorOverlay");

    /// <summary>
    /// Keyed weakly, so a cached mesh does not keep its geometry alive and the entry can go once
    /// the geometry is collected.
    /// </summary>
    private readonly ConditionalWeakTable<CanvasGeometry, CanvasMesh> _meshes = [];
    private Material? _material;

    public void AddTo(CameraView view)
    {
        var canvases = CanvasList.InDrawOrder;
        for (var i = 0; i < canvases.Count; i++)
        {
            var canvas = canvases[i];
            if (canvas.RenderKind != CanvasKind.World || !canvas.IsShown) continue;
            // The shift binds before the &: an owner on layer 3 needs bit value 8 in the camera's
            // mask.
            if ((view.Camera.LayerMask & 1 << canvas.Owner.Layer) == 0) continue;
            var geometry = canvas.Geometry;
            var canvasMesh = _meshes.GetOrCreateValue(geometry);
            canvasMesh.Update(geometry);
            // One distance serves the whole canvas, and later batches count as slightly nearer: at
            // distance 5, batches 0, 1 and 2 get 5, 4.999 and 4.998.
            var distance = Vector3.Distance(canvas.Transform.Position, view.Position);
            for (var part = 0; part < geometry.Batches.Count; part++)
                if (geometry.Batches[part].Texture is not { IsDestroyed: true })
                    view.List.Add(canvasMesh.Mesh, part, Material(), canvasMesh.Blocks[part], Matrix4x4.Identity, distance - part * BatchDepthBias);
        }
    }

    private Material Material()
    {
        // A null or destroyed material, or one whose shader is destroyed, fails this pattern and
        // is replaced.
        if (_material is { IsDestroyed: false, Shader.IsDestroyed: false }) return _material;
        return _material = new Material(StandardShaders.Get("InterfaceInWorld")) { Queue = DrawQueue.Transparent, CastsShadow = false };
    }

    /// <summary>A canvas as a mesh with one submesh per batch.</summary>
    private sealed class CanvasMesh
    {
        private int _version = -1;

        public Mesh Mesh { get; } = new() { Name = "Canvas" };

        public List<PropertyBlock> Blocks { get; } = [];

        public void Update(CanvasGeometry geometry)
        {
            if (_version != geometry.Version) Fill(geometry);
            // Runs even if the version is unchanged, so a new overlay colour shows without a
            // refill; a batch without a material gets Color.Clear.
            for (var i = 0; i < geometry.Batches.Count; i++)
                Blocks[i].Set(_overlay, ShaderValue.Of(geometry.Batches[i].Material?.Values.GetColor("_ColorOverlay") ?? Color.Clear));
        }

        private void Fill(CanvasGeometry geometry)
        {
            _version = geometry.Version;
            var vertices = geometry.Vertices;
            var count = vertices.Length;
            var (positions, colors) = (new Vector3[count], new Vector4[count]);
            var (uv0, uv1, uv2, uv3) = (new Vector2[count], new Vector2[count], new Vector2[count], new Vector2[count]);
            for (var i = 0; i < count; i++)
            {
                // The four tangent components are split over two UV channels: X and Y in Uv2, Z
                // and W in Uv3.
                var vertex = vertices[i];
                (positions[i], colors[i]) = (vertex.Position, ((Color)vertex.Color).ToVector());
                (uv0[i], uv1[i]) = (vertex.Uv0, vertex.Uv1);
                (uv2[i], uv3[i]) = (new Vector2(vertex.Tangent.X, vertex.Tangent.Y), new Vector2(vertex.Tangent.Z, vertex.Tangent.W));
            }

            (Mesh.Positions, Mesh.Colors, Mesh.Uv0, Mesh.Uv1, Mesh.Uv2, Mesh.Uv3) = (positions, colors, uv0, uv1, uv2, uv3);
            Mesh.Parts = new int[geometry.Batches.Count][];
            for (var i = 0; i < Mesh.Parts.Length; i++)
            {
                // A batch with First 6 and Count 3 copies indices 6 to 8, which still refer to the
                // vertex arrays shared by the whole mesh.
                var batch = geometry.Batches[i];
                Mesh.Parts[i] = new int[batch.Count];
                for (var at = 0; at < batch.Count; at++) Mesh.Parts[i][at] = geometry.Indices[batch.First + at];
                // The list never shrinks: going from 5 batches to 3 leaves two spare blocks for a
                // later refill.
                if (i == Blocks.Count) Blocks.Add(new PropertyBlock());
                Blocks[i].SetTexture(_texture, batch.Texture);
                Blocks[i].SetFloat(_isPremultiplied, batch.Texture is { IsPremultiplied: true } ? 1 : 0);
            }

            Mesh.MarkChanged();
        }
    }
}
