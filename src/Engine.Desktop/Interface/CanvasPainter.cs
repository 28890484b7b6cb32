using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Desktop.Rendering;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Engine.Desktop.Interface;

/// <summary>How much of the world the UI hides.</summary>
internal enum Coverage
{
    Partial,
    Blurred,
    Opaque,
}

/// <summary>Draws the canvases over the world, lowest first, starting with the topmost one that covers the window.</summary>
internal sealed class CanvasPainter(GpuResources resources)
{
    private const string StraightAlpha = "STRAIGHT_ALPHA";

    private readonly BackdropPainter _backdrops = new(resources);

    /// <summary>The tint strengths of the backdrops that are still to be drawn, the lowest last.</summary>
    private readonly List<float> _tints = [];

    private IReadOnlyList<CanvasGeometry> _pictures = [];
    private int _firstVisible;
    private int _hash;
    private int _warmUpSteps;

    public Coverage Coverage { get; private set; }

    /// <summary>A backdrop reads the window around it, so the UI cannot be redrawn in parts.</summary>
    public bool HasBackdrop { get; private set; }

    /// <summary>Collects this frame's canvases.</summary>
    public void Update()
    {
        _pictures = ScreenGeometry.Current.Collect();
        _firstVisible = 0;
        Coverage = Coverage.Partial;
        for (var i = _pictures.Count - 1; i >= 0 && Coverage != Coverage.Opaque; i--)
        {
            var picture = _pictures[i];
            if (picture.Batches.Count == 0) continue;
            if (picture.BlursWindow) Coverage = Coverage.Blurred;
            if (picture.CoversWindow) Coverage = Coverage.Opaque;
            _firstVisible = i;
        }
    }

    /// <summary>
    /// Uploads the new textures of this frame. Call it before anything is drawn: a software driver finishes what it has begun before it
    /// changes a texture.
    /// </summary>
    public void UploadTextures()
    {
        for (var i = _firstVisible; i < _pictures.Count; i++)
            for (var j = 0; j < _pictures[i].Batches.Count; j++)
                if (_pictures[i].Batches[j].Texture is not RenderTexture) Upload(_pictures[i], _pictures[i].Batches[j]);
    }

    /// <summary>Whether the canvases look different from the last frame's. Call it once a frame, when their textures are up to date.</summary>
    public bool HaveChanged()
    {
        HasBackdrop = false;
        var hash = new HashCode();
        for (var i = _firstVisible; i < _pictures.Count; i++)
            if (_pictures[i].Batches.Count > 0) AddToHash(_pictures[i], ref hash);
        var previous = _hash;
        _hash = hash.ToHashCode();
        return _hash != previous;
    }

    public void Draw()
    {
        Draw(resources.Window);
        _backdrops.ReleaseUnused();
    }

    /// <summary>Draws what lies within a region of the window.</summary>
    public void Draw(PixelRect region)
    {
        resources.Begin(null);
        SetRenderState();
        CollectTints();
        for (var i = _firstVisible; i < _pictures.Count; i++) DrawCanvas(_pictures[i], region);
        Gl.SetScissor(null);
    }

    /// <summary>
    /// Uploads one new texture of the screens below an opaque one, such as those that are opened behind the loading screen. Call it
    /// while nothing else is drawn: all pictures of a screen would take several frames' time in the one that reveals them.
    /// </summary>
    public void UploadCovered()
    {
        for (var i = 0; i < _firstVisible; i++)
        {
            for (var j = 0; j < _pictures[i].Batches.Count; j++)
            {
                if (_pictures[i].Batches[j].Texture is not { IsDestroyed: false, Gpu: null }) continue;
                Upload(_pictures[i], _pictures[i].Batches[j]);
                return;
            }
        }
    }

    /// <summary>
    /// Draws a backdrop into a pixel that is never shown, so that the first popup does not wait for its shaders. Call it while nothing
    /// else is drawn. The shaders of the blur come one call earlier than the other ones.
    /// </summary>
    public void WarmUp()
    {
        if (_warmUpSteps == 2 || _pictures.Count == 0 || _pictures[_firstVisible].Gpu is not GpuCanvas canvas) return;
        _backdrops.Prepare(1);
        if (_warmUpSteps++ == 0) return;
        SetRenderState();
        Gl.SetScissor(PixelRect.OfSize(1, 1));
        canvas.Draw(0, 3);
        Gl.SetScissor(null);
    }

    private void AddToHash(CanvasGeometry picture, ref HashCode hash)
    {
        hash.Add(picture);
        hash.Add(picture.Version);
        for (var i = 0; i < picture.Batches.Count; i++)
        {
            var batch = picture.Batches[i];
            HasBackdrop |= batch.Backdrop is not null;
            hash.Add(batch.Material?.Stamp);
            hash.Add(batch.Texture is { IsDestroyed: false } texture ? texture.Version : -1);
            hash.Add((batch.Texture?.Gpu as GpuTexture)?.Id);
        }
    }

    private static void SetRenderState()
    {
        Gl.SetDepth(tests: false, writes: false);
        Gl.SetCulling(false);
        Gl.SetBlending(Blending.Premultiplied);
    }

    private static uint Upload(CanvasGeometry picture, in UiBatch batch)
    {
        var isPhotograph = batch.Texture is { IsDestroyed: false } texture && GpuTexture.IsPhotograph(texture);
        return GpuResources.Upload(batch.Texture, isPhotograph ? PictureDetail.SpareLevels(picture, batch) : 0);
    }

    private static GpuProgram Prepare(CanvasGeometry picture, in UiBatch batch)
    {
        var material = EngineObject.IsMissing(batch.Material) ? Graphic.DefaultMaterial : batch.Material;
        var texture = Upload(picture, batch);
        var program = ProgramSet.For(material, ShaderPass.Own, batch.Texture is { IsPremultiplied: false, IsOpaque: false } ? StraightAlpha : null);
        program.Use();
        GpuResources.SetMaterial(program, material, null);
        program.SetTexture(Uniforms.MainTexture, texture);
        return program;
    }

    private static PixelRect ToPixels(Rect rect) =>
        new((int)MathF.Round(rect.XMin), (int)MathF.Round(rect.YMin), (int)MathF.Round(rect.XMax), (int)MathF.Round(rect.YMax));

    /// <summary>
    /// A popup over a popup must not darken the game twice. So each backdrop leaves out what those above it contribute, also while they
    /// fade in or out.
    /// </summary>
    private void CollectTints()
    {
        _tints.Clear();
        var untinted = 1f;
        for (var i = _pictures.Count - 1; i >= _firstVisible; i--)
        {
            for (var j = _pictures[i].Batches.Count - 1; j >= 0; j--)
            {
                if (_pictures[i].Batches[j].Backdrop is not { } backdrop) continue;
                var tint = Math.Clamp(1 - (1 - backdrop.Color.A) / MathF.Max(untinted, 0.001f), 0, 1);
                _tints.Add(tint);
                untinted *= 1 - tint * backdrop.GroupAlpha;
            }
        }
    }

    private void DrawCanvas(CanvasGeometry picture, PixelRect region)
    {
        if (picture.Batches.Count == 0) return;
        if (picture.Gpu is not GpuCanvas copy) picture.Gpu = copy = new GpuCanvas();
        copy.Update(picture);
        for (var i = 0; i < picture.Batches.Count; i++)
        {
            var batch = picture.Batches[i];
            var tint = 0f;
            if (batch.Backdrop is not null)
            {
                tint = _tints[^1];
                _tints.RemoveAt(_tints.Count - 1);
            }

            if (batch.Texture is { IsDestroyed: true } || copy.BoundsOf(i).Intersect(region).IsEmpty) continue;
            GpuProgram program;
            if (batch.Backdrop is { } backdrop)
            {
                program = _backdrops.Prepare(backdrop.Blur * backdrop.Canvas?.PixelsPerUnit ?? 0);
                program.Set(Uniforms.Opacity, tint);
                SetRenderState();
            }
            else program = Prepare(picture, batch);

            program.Set(Uniforms.Window, new Vector2(resources.Window.Width, resources.Window.Height));
            Gl.SetScissor(batch.Clip is { } clip ? ToPixels(clip).Intersect(region) : region);
            copy.Draw(batch.First, batch.Count);
        }
    }
}
