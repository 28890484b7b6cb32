using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Engine.Desktop.Interface;

/// <summary>The vertex buffers of a canvas, uploaded again only after a change.</summary>
internal sealed class GpuCanvas : IGpuCopy
{
    private readonly VertexStream<UiVertex> _stream = new(3, VertexStream<UiVertex>.Bytes, 2, 2, 3, 4);
    private int _version = -1;

    ~GpuCanvas() => _stream.Release();

    public void Update(CanvasPicture picture)
    {
        if (_version == picture.Version) return;
        _version = picture.Version;
        _stream.Upload(picture.Vertices, picture.Indices);
    }

    public void Draw(int first, int count) => _stream.Draw(first, count);

    public void Release()
    {
        _stream.Release();
        _version = -1;
        GC.SuppressFinalize(this);
    }
}
