using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Engine.Desktop.Interface;

/// <summary>The vertex buffers of a canvas, uploaded again only after a change.</summary>
internal sealed class GpuCanvas : IGpuCopy
{
    private readonly VertexStream<UiVertex> _stream = new(3, VertexStream<UiVertex>.Bytes, 2, 2, 3, 4);
    private readonly List<PixelRect> _bounds = [];
    private int _version = -1;

    ~GpuCanvas() => _stream.Release();

    public void Update(CanvasGeometry picture)
    {
        if (_version == picture.Version) return;
        _version = picture.Version;
        _stream.Upload(picture.Vertices, picture.Indices);
        _bounds.Clear();
        var vertices = picture.Vertices;
        for (var i = 0; i < picture.Batches.Count; i++)
        {
            var (min, max) = (new Vector3(short.MaxValue), new Vector3(short.MinValue));
            foreach (var index in picture.Indices.Slice(picture.Batches[i].First, picture.Batches[i].Count))
            {
                min = Vector3.Min(min, vertices[index].Position);
                max = Vector3.Max(max, vertices[index].Position);
            }

            _bounds.Add(new PixelRect((int)min.X - 1, (int)min.Y - 1, (int)max.X + 1, (int)max.Y + 1));
        }
    }

    public PixelRect BoundsOf(int batch) => _bounds[batch];

    public void Draw(int first, int count) => _stream.Draw(first, count);

    public void Release()
    {
        _stream.Release();
        _version = -1;
        GC.SuppressFinalize(this);
    }
}
