using System.Diagnostics;
using System.Numerics;
using Korvex.Engine.Assets;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Desktop.Interface;
using Korvex.Engine.Desktop.Precompiling;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>The renderer: draws the cameras' lists and then the UI, and skips what is covered or unchanged.</summary>
public sealed unsafe class Painter : IGraphics, IDisposable
{
    /// <summary>On the cached path full frames are rare, and their targets take much memory.</summary>
    private const int RarelyUsedFrames = 30;

    /// <summary>In the menu an image that has left the screen often returns. A scenario needs the memory for its own targets.</summary>
    private const int KeptMenuImageBytes = 16 << 20;

    /// <summary>A scenario is without a camera for a frame or two at most, while it changes its view.</summary>
    private const int UnusedLightFrames = 20;

    private const int MinTrimBytes = 4 << 20;

    /// <summary>
    /// The frame that asks for a town's first picture has the last loading step, and the next one collects the garbage of loading, which
    /// also returns free memory to the system.
    /// </summary>
    private const int FramesBeforeFirstPicture = 3;

    /// <summary>How long a frame behind the loading screen waits for the first picture's memory.</summary>
    private const int MillisecondsToWait = 10;

    /// <summary>Long enough that the window does not just wait for a loading step.</summary>
    private const int StillFramesUntilWarmUp = 30;

    private readonly Stopwatch _clock = Stopwatch.StartNew();
    private readonly GpuResources _resources = new();
    private readonly RenderPathSelector _selector = new();
    private readonly LightMapPool _lights;
    private readonly FullPainter _full;
    private readonly CachedPainter _cached;
    private readonly CanvasPainter _canvases;
    private readonly CommandPainter _commands;
    private DrawnWorld? _world;

    /// <summary>The quality level that the game has chosen.</summary>
    private int _gameLevel = Quality.Level;

    /// <summary>
    /// The camera whose progressive texture replaces the window as the render target, and whether that texture still needs work.
    /// </summary>
    private Camera? _progressive;
    private bool _isProgressing;
    private bool _showsWorld;
    private bool _isInvalid = true;
    private int _framesWithoutCamera;
    private int _trimAtFrame = -1;
    private int _stillFrames;
    private int _framesToFirstPicture;

    /// <summary>Maps the memory for the first picture. Drawing any earlier would wait for it, too, but within a single frame.</summary>
    private Task _mapping = Task.CompletedTask;

    internal Painter()
    {
        _lights = new LightMapPool(_resources);
        _full = new FullPainter(_resources);
        _cached = new CachedPainter(_resources);
        _canvases = new CanvasPainter(_resources);
        _commands = new CommandPainter(_resources);
        _cached.Refined += milliseconds =>
        {
            if (Path == RenderPath.Auto && _selector.ReportRefinement(milliseconds, _gameLevel)) _cached.RefineAgain();
            else FullPictureMilliseconds ??= milliseconds;
        };
    }

    public RenderPath Path { get; set; }

    public bool IsCompiling => Precompiler is { IsDone: false };

    public bool IsDrawingFirstPicture => _isProgressing && !_cached.HasImage;

    public bool IsCaching => Path == RenderPath.Cached || (Path == RenderPath.Auto && !_selector.IsDirect);

    /// <summary>False while a part of the window shows a draft.</summary>
    public bool ShowsFullLook => !_isProgressing && (!_showsWorld || !IsCaching || _cached.IsRefined);

    /// <summary>The drawing time of the first full picture at the highest level. Null until the render path has been chosen by it.</summary>
    public double? FullPictureMilliseconds { get; private set; }

    /// <summary>The quality level at which the window shows the world.</summary>
    public int Level => IsCaching ? Quality.High : Path == RenderPath.Auto ? Math.Min(_selector.Level, _gameLevel) : _gameLevel;

    /// <summary>Whether the last drawn frame has replaced no more of the window than the surroundings of moving objects.</summary>
    public bool HasOnlyMoved { get; private set; }

    /// <summary>The total since start-up, for benchmarks.</summary>
    public long DrawCalls => _resources.DrawCalls;

    /// <summary>The fraction of the full resolution at which the cached path draws a moving camera's view, for benchmarks.</summary>
    public float MotionResolution => _cached.MotionScale;

    /// <summary>Null when every shader is compiled in the frame that first draws with it.</summary>
    internal ShaderPrecompiler? Precompiler { get; set; }

    /// <summary>False while there is no camera or an opaque screen covers it.</summary>
    internal bool ShowsWorld => _showsWorld || _progressive is not null;

    /// <summary>Draws a frame into the window's back buffer. Returns false, having drawn nothing there, when it would look the same.</summary>
    /// <param name="isScreenshot">Draws in any case, with the full look.</param>
    public bool Draw(bool isScreenshot = false)
    {
        FollowHost();
        _resources.BeginFrame();
        var now = _clock.Elapsed.TotalSeconds;
        var isCaching = IsCaching && !isScreenshot;
        var view = RenderTextureCameras();

        // A cached image has time for the highest level, whatever the game has chosen for the sake of the frame rate.
        _gameLevel = Quality.Level;
        using var quality = Quality.Use(IsCaching ? Quality.High : Quality.Level);
        _canvases.Update();
        _canvases.UploadTextures();
        var hasChanged = AdvanceProgressive(hasWindowCamera: view is not null, isCaching, now);
        hasChanged |= _canvases.HaveChanged();
        if (_canvases.Coverage == Coverage.Opaque) view = null;
        hasChanged |= isScreenshot || _showsWorld != view is not null || _isInvalid;
        _showsWorld = view is not null;

        hasChanged = view is not null && isCaching ? DrawCached(view, now, hasChanged) : DrawDirect(view, hasChanged);
        _isInvalid = false;
        if (isCaching) _full.Targets.ReleaseUnused(RarelyUsedFrames);
        else _full.Targets.ReleaseUnused();
        _framesWithoutCamera = CameraList.Current.Views.Count > 0 || _progressive is not null ? 0 : _framesWithoutCamera + 1;
        if (_framesWithoutCamera == UnusedLightFrames && !_lights.IsEmpty) LeaveWorld();
        if (_framesWithoutCamera == _trimAtFrame) Task.Run(NativeHeap.Trim);
        _stillFrames = hasChanged ? 0 : _stillFrames + 1;
        if (!hasChanged) _canvases.UploadCovered();
        if (_stillFrames >= StillFramesUntilWarmUp) _canvases.WarmUp();
        return hasChanged;
    }

    public void Render(CameraView view)
    {
        FollowHost();

        // A software driver's targets are process memory, and two full sets of them would be the peak of a session.
        if (IsCaching)
        {
            _cached.ReleaseRefinementTargets();
            GpuDeleteQueue.EmptyAndTrim();
        }

        RenderToTarget(view);
        if (!IsCaching) return;
        _full.Targets.Release();
        GpuDeleteQueue.EmptyAndTrim();
    }

    public void Execute(DrawCommands commands) => _commands.Execute(commands);

    public byte[] ReadPixels(RenderTexture picture) => GpuResources.TargetOf(picture).ReadPixels();

    public void Dispose()
    {
        Precompiler?.Dispose();
        _cached.Release();
        _full.Release();
        _lights.Release();
    }

    /// <summary>Forces the next frame to be drawn, even if nothing has changed.</summary>
    internal void Invalidate() => _isInvalid = true;

    /// <summary>Top row first.</summary>
    internal void ReadWindow(Span<byte> into, int width, int height)
    {
        _resources.Begin(null);
        fixed (byte* pixels = into)
            for (var y = 0; y < height; y++)
                Gl.Api.ReadPixels(0, height - 1 - y, (uint)width, 1, GLEnum.Rgba, GLEnum.UnsignedByte, pixels + y * width * 4);
    }

    /// <summary>Handles a window resize or a new engine host.</summary>
    private void FollowHost()
    {
        var size = Vector2.Max(EngineHost.Current.Services.Device.ScreenSize, Vector2.One);
        var window = PixelRect.OfSize((int)size.X, (int)size.Y);
        if (window == _resources.Window && ReferenceEquals(_world, DrawnWorld.Current)) return;
        _isInvalid = true;
        _resources.Window = window;
        if (ReferenceEquals(_world, DrawnWorld.Current)) return;
        _world = DrawnWorld.Current;
        _cached.Release();
        _lights.Release();
    }

    /// <summary>Renders the cameras that have a texture, and returns the last camera of the window, which covers any other.</summary>
    private CameraView? RenderTextureCameras()
    {
        CameraView? last = null;
        var views = CameraList.Current.Views;
        for (var i = 0; i < views.Count; i++)
        {
            if (EngineObject.IsMissing(views[i].Camera.Target)) last = views[i];
            else RenderToTarget(views[i]);
        }

        return last;
    }

    private void RenderToTarget(CameraView view)
    {
        var texture = view.Camera.Target!;
        DrawFull(view, GpuResources.TargetOf(texture));
        texture.MarkChanged();
    }

    private bool HasProgressiveTarget(Camera camera) =>
        camera is { IsDestroyed: false, Target: { IsDestroyed: false, IsProgressive: true } };

    /// <summary>Continues the progressive texture, until it has the full look. Returns true when it has changed.</summary>
    private bool AdvanceProgressive(bool hasWindowCamera, bool isCaching, double now)
    {
        var isHidden = _canvases.Coverage == Coverage.Opaque;
        if (CameraList.Current.TakeProgressive() is { } started)
        {
            var isFirst = _progressive is null && !hasWindowCamera && isCaching && !_cached.HasImage;
            _progressive = started;
            _isProgressing = true;

            // Behind a loading screen there is time to make room first: the screen stands still, so that no drawn frame has freed the
            // menu's pictures yet.
            if (isFirst && isHidden)
            {
                GpuTexture.ReleaseUnusedImages();
                GpuDeleteQueue.Empty();
                _framesToFirstPicture = FramesBeforeFirstPicture;
            }
        }

        // There is one cache, and the window's camera has priority.
        if (_progressive is not { } camera || hasWindowCamera || !HasProgressiveTarget(camera))
        {
            _progressive = null;
            _isProgressing = false;
            _framesToFirstPicture = 0;
            return false;
        }

        if (_framesToFirstPicture > 0)
        {
            if (--_framesToFirstPicture > 0 && isHidden) return false;
            _framesToFirstPicture = 0;
            _mapping = Task.WhenAll(
                NativeHeap.MapAhead(CachedPainter.FirstOtherBytes),
                NativeHeap.Reserve(Enumerable.Repeat(GpuTarget.BytesOf(_resources.Window, 4), CachedPainter.FirstTextures)));
        }

        if (isHidden && !_mapping.Wait(MillisecondsToWait)) return false;

        if (!_isProgressing && (!isCaching || _cached.IsWarm)) return false;
        var view = camera.Cull();
        if (!isCaching)
        {
            RenderToTarget(view);
            _isProgressing = false;
            return true;
        }

        var size = PixelRect.OfSize(camera.Target!.Width, camera.Target.Height);
        var change = _cached.Update(view, FrameOf(view, size), now, pausesMotion: true, isHidden);
        _isProgressing = !_cached.IsRefined;

        // A new texture of an unchanged view reports no change, but still needs the image.
        if (!_cached.HasImage || (change == WorldChange.None && camera.Target!.Version > 0)) return false;
        _cached.PresentWorld(GpuResources.TargetOf(camera.Target!));
        camera.Target!.MarkChanged();
        return true;
    }

    private WorldFrame FrameOf(CameraView view, PixelRect size) =>
        new(ViewState.Of(view), SceneLight.Current, _lights.For(view.Camera.LayerMask, size.Width), size);

    private bool DrawCached(CameraView view, double now, bool mustRedraw)
    {
        var change = _cached.Update(view, FrameOf(view, _resources.Window), now, pausesMotion: _canvases.Coverage == Coverage.Blurred);
        if (change == WorldChange.None && !mustRedraw) return false;
        HasOnlyMoved = change == WorldChange.MovingObjects && !mustRedraw && !_canvases.HasBackdrop && _cached.PresentMovement(_canvases);
        if (HasOnlyMoved) return true;
        _cached.Present(_canvases);
        ReleaseUnusedImages();
        return true;
    }

    private bool DrawDirect(CameraView? view, bool mustRedraw)
    {
        if (_progressive is null) _cached.Release();
        if (view is null && !mustRedraw) return false;
        HasOnlyMoved = false;
        using var quality = Quality.Use(Level);
        if (view is null)
        {
            _resources.Begin(null);
            Gl.ClearColor(Color.Black);
        }
        else if (Path == RenderPath.Auto && _selector.IsDirect && _selector.ShouldTimeFrame())
        {
            Gl.Finish();
            var start = Stopwatch.GetTimestamp();
            DrawFull(view, null);
            Gl.Finish();
            _selector.ReportDirectFrame(Stopwatch.GetElapsedTime(start).TotalMilliseconds, _gameLevel);
        }
        else DrawFull(view, null);

        _canvases.Draw();
        ReleaseUnusedImages();
        return true;
    }

    /// <summary>Returns the town's memory before the menu's pictures are decoded.</summary>
    private void LeaveWorld()
    {
        _lights.Release();
        NativeHeap.FreeReserved();

        // A software driver lets go of the town's targets when it has drawn another frame.
        _isInvalid = true;
        _trimAtFrame = _framesWithoutCamera + 2;
    }

    private void ReleaseUnusedImages()
    {
        GpuTexture.EndFrame();
        var isLoading = EngineHost.Current.Assets.Priority == LoadingPriority.High;
        var freedBytes = GpuTexture.ReleaseUnusedImages(ShowsWorld || isLoading ? 0 : KeptMenuImageBytes);

        // Loading fills the managed heap, which cannot reuse what the menu's pictures took from the native one.
        if (!isLoading || freedBytes < MinTrimBytes) return;
        GpuDeleteQueue.Empty();
        Task.Run(NativeHeap.Trim);
    }

    private void DrawFull(CameraView view, GpuTarget? output)
    {
        var frame = FrameOf(view, output?.Rect ?? _resources.Window);
        frame.Maps.UpdateFull(frame.View, frame.Light.ToSun);
        _full.Begin(frame);
        _full.DrawAll(view, output);
    }
}
