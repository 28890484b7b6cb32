using System.Diagnostics;
using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Desktop.Interface;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>What an update has changed.</summary>
internal enum WorldChange
{
    None,
    MovingObjects,
    Image,
}

/// <summary>
/// The render path for slow drivers. While the camera moves it draws drafts at a reduced resolution. At rest it keeps an image of
/// the static world, patches edits into it from the draft, refines it to the full look in the background, and draws only the
/// moving objects over it.
/// </summary>
internal sealed class CachedPainter
{
    /// <summary>How many textures of the window's size with four bytes a pixel the first image takes.</summary>
    public const int FirstTextures = 7;

    /// <summary>What its light maps and the meshes of a town take, in bytes.</summary>
    public const int FirstOtherBytes = 32 << 20;

    /// <summary>The camera must rest this long before the image is rebuilt: a drag delivers no new position in some frames.</summary>
    private const double RestSeconds = 0.1;

    private const double FadeSeconds = 0.3;
    private const double EditPauseSeconds = 0.2;
    private const double LongestWaitSeconds = 4;

    /// <summary>Moving objects alone are redrawn at about 30 frames a second, which keeps an idle scene at one processor core.</summary>
    private const double MovingInterval = 0.027;

    private const double UpdateMilliseconds = 24;

    /// <summary>The same behind the loading screen, where nothing moves but the player waits.</summary>
    private const double HiddenMilliseconds = 30;

    private const float LargeChange = 0.25f;

    /// <summary>A draft of the whole window at full resolution takes too long for one frame, and is spread over this many.</summary>
    private const int FramesPerDraft = 3;

    /// <summary>Small, because the first draft of a town also uploads its meshes.</summary>
    private const int BandsPerHiddenDraft = 8;

    /// <summary>How many pixels around its own the patch shader compares.</summary>
    private const int PatchReach = 6;

    /// <summary>How many pixels around its own the patch shader blends into one.</summary>
    private const int SmoothingReach = 1;

    private readonly GpuResources _resources;
    private readonly ScenePainter _scene;
    private readonly MovingLayer _moving;
    private readonly MotionDraft _motion;
    private readonly Refinement _refinement;
    private readonly TargetPool _targets = new();
    private readonly PixelRegion _edited = new();

    /// <summary>The edits that this frame patches, and those that are left over for the next frames.</summary>
    private readonly PixelRegion _patch = new();

    private readonly PixelRegion _unpatched = new();

    /// <summary>Edits since the running refinement started, which its result may not show.</summary>
    private readonly PixelRegion _editedWhileRefining = new();

    private WorldFrame _frame;
    private State _state;
    private bool _isPostponed;
    private int _settledRows;
    private int _warmUpSteps;
    private int _version;
    private int _lightGeneration;
    private int _quality;
    private PixelRect _unrefined;
    private PixelRect _fading;
    private double _cameraMovedAt;
    private double _movingDrawnAt;
    private double _fadedAt;
    private double _fadeEnd;
    private double _editedAt;
    private double _refinedAt;

    public CachedPainter(GpuResources resources)
    {
        _resources = resources;
        _scene = new ScenePainter(resources);
        _moving = new MovingLayer(resources, _scene);
        _motion = new MotionDraft(resources, _scene, _targets);
        _refinement = new Refinement(resources);
    }

    /// <summary>Raised with the drawing time in milliseconds whenever the whole image has been refined.</summary>
    public event Action<double>? Refined;

    private enum State
    {
        Empty,
        InMotion,

        /// <summary>The last low-resolution draft stays in the window while the draft at full resolution is drawn.</summary>
        Settling,
        AtRest,
    }

    /// <summary>False until the first draft is complete.</summary>
    public bool HasImage { get; private set; }

    /// <summary>The fraction of the full resolution at which drafts are drawn while the camera moves.</summary>
    public float MotionScale => _motion.Scale;

    /// <summary>Whether the shaders for the first camera move are compiled.</summary>
    public bool IsWarm => _warmUpSteps == 2;

    /// <summary>Whether the window shows the full look everywhere.</summary>
    public bool IsRefined => _state == State.AtRest && _unrefined.IsEmpty && _refinement.Region.IsEmpty && _fading.IsEmpty;

    /// <summary>The static world as a draft, with depth. While the camera moves it holds the moving objects too.</summary>
    private GpuTarget Draft => _targets.Get("draft", _frame.Size, ColorFormat.Rgba8, DepthFormat.Depth24);

    /// <summary>The static world as it is shown.</summary>
    private GpuTarget Image => _targets.Get("image", _frame.Size, ColorFormat.Rgba8);

    private GpuTarget RefinedImage => _targets.Get("refined", _frame.Size, ColorFormat.Rgba8);

    /// <summary>The smoothed low-resolution draft. No refinement runs while the camera moves, so they can share a target.</summary>
    private GpuTarget MotionImage => RefinedImage;

    private GpuTarget Layer => _targets.Get("moving", _frame.Size, ColorFormat.Rgba8, DepthFormat.Depth24);

    /// <summary>Does this frame's work off screen.</summary>
    /// <param name="view">The window's camera.</param>
    /// <param name="frame">Its state in this frame.</param>
    /// <param name="now">Real seconds.</param>
    /// <param name="pausesMotion">Freezes moving objects, as behind a blurred popup.</param>
    /// <param name="isHidden">The image is behind a loading screen, so that even its first draft can take several frames.</param>
    public WorldChange Update(CameraView view, in WorldFrame frame, double now, bool pausesMotion, bool isHidden = false)
    {
        var start = Stopwatch.GetTimestamp();

        // What covers a later image may be that image itself.
        isHidden &= !HasImage;
        if (isHidden && !PrepareLight(frame, start)) return WorldChange.None;

        // Drafts have no bloom, so the image can stay on screen until it has been refined again.
        var isSameLight = frame.Light with { Bloom = _frame.Light.Bloom } == _frame.Light;
        var isSameView = frame.Size == _frame.Size && isSameLight && ReferenceEquals(frame.Maps, _frame.Maps) &&
                         _frame.View.IsApproximately(frame.View, new Vector2(frame.Size.Width, frame.Size.Height));
        if (!isSameView || _state == State.Empty) ChangeView(frame, now);
        if (_quality != Quality.Level || frame.Light != _frame.Light) ChangeQuality(frame.Light, now);
        var redrawnShare = _frame.Maps.UpdateDraft(_frame.View, _frame.Light.ToSun);
        if (_state == State.InMotion && now - _cameraMovedAt < RestSeconds)
        {
            if (!isSameView) _motion.Draw(_frame, view, Draft, colors: Image, shapes: Layer, MotionImage);
            return isSameView ? WorldChange.None : WorldChange.Image;
        }

        var isRebuilt = _state != State.AtRest;
        if (isRebuilt)
        {
            if (!Settle(isHidden, start)) return WorldChange.None;
            Rebuild();
        }
        else
        {
            FindEdits();
            if (PostponesPatch(redrawnShare)) return WorldChange.None;
        }

        var isRedrawn = isRebuilt || PatchEdits(now);
        var isDue = isRedrawn || (!pausesMotion && now - _movingDrawnAt >= MovingInterval);
        var haveMoved = isDue && _moving.Locate(_frame, view, isRedrawn);
        if (haveMoved)
        {
            _moving.Draw(_frame, view, Draft, Layer);
            _movingDrawnAt = now;
        }

        // A refinement that finished before an edit is patched would get the patch on top, and keep it.
        if (!isRebuilt && _unpatched.IsEmpty && _edited.IsEmpty) Refine(start, now);
        if (IsRefined && !isRedrawn && WarmUp(view)) return WorldChange.Image;
        if (Fade(now) || isRedrawn) return WorldChange.Image;
        return haveMoved ? WorldChange.MovingObjects : WorldChange.None;
    }

    /// <summary>Draws world and UI into the window.</summary>
    public void Present(CanvasPainter canvases)
    {
        PresentWorld(null);
        canvases.Draw();
    }

    /// <summary>Draws the world into a target of the last frame's size; null is the window.</summary>
    public void PresentWorld(GpuTarget? output)
    {
        if (_state == State.InMotion) _motion.Stretch(output, _frame.Size);
        else Gl.Copy(Image, output, _frame.Size);
        if (_state == State.AtRest) _moving.Composite(_frame, Image, Draft, Layer, output, _moving.Drawn);
        _moving.Damage.Clear();
    }

    /// <summary>
    /// Presents a frame in which only moving objects have changed: redraws the window around them. Returns false where the whole
    /// window must be presented.
    /// </summary>
    public bool PresentMovement(CanvasPainter canvases)
    {
        var damage = _moving.Damage;
        if (!PartialSwap.TryRestrict(damage, _frame.Size)) return false;
        _moving.Composite(_frame, Image, Draft, Layer, null, damage);
        foreach (var rect in damage) canvases.Draw(rect);
        damage.Clear();
        return true;
    }

    /// <summary>Repeats the refinement of the whole image, to time it.</summary>
    public void RefineAgain() => _unrefined = _frame.Size;

    /// <summary>Frees the intermediate targets and keeps the image. A running refinement starts again.</summary>
    public void ReleaseRefinementTargets()
    {
        _unrefined = _unrefined.Union(_refinement.Region);
        _refinement.Release();
    }

    /// <summary>Frees the cached image; the next update rebuilds it.</summary>
    public void Release()
    {
        if (_state == State.Empty) return;
        _state = State.Empty;
        HasImage = false;
        _refinement.Release();
        _targets.Release();
        _scene.Release();
    }

    private void ChangeView(in WorldFrame frame, double now)
    {
        // The memory for the first image is mapped already and must not be returned.
        if (frame.Size != _frame.Size && _state != State.Empty)
        {
            _targets.Release();
            _refinement.Release();
            NativeHeap.FreeReserved();
            GpuDeleteQueue.EmptyAndTrim();
        }

        _frame = frame;
        _refinement.Cancel();
        _cameraMovedAt = _refinedAt = now;
        if (_state != State.Empty) _state = State.InMotion;
    }

    /// <summary>Frees the old level's targets. The game changes the level just before a camera flight.</summary>
    private void ChangeQuality(in SceneLight light, double now)
    {
        _frame = _frame with { Light = light };
        _quality = Quality.Level;
        // The flight should not wait for new targets.
        _editedAt = _refinedAt = now;
        _unrefined = _frame.Size;
        _refinement.Release();
        _frame.Maps.ReleaseShadowOfOtherLevel();
        ProgramSet.ReleaseOtherLevels();
    }

    /// <summary>
    /// Uses idle frames to precompile the shader variants of the low-resolution draft, so that the first camera move starts at
    /// once. Returns true when it has drawn into the window.
    /// </summary>
    private bool WarmUp(CameraView view)
    {
        if (IsWarm) return false;
        if (_warmUpSteps == 0)
        {
            if (_motion.WarmUp(_frame, view)) _warmUpSteps++;
            return false;
        }

        _warmUpSteps++;
        _motion.Stretch(null, _frame.Size);
        return true;
    }

    /// <summary>Draws as much of the draft's light maps as fits into a frame. Returns true when they are complete.</summary>
    private static bool PrepareLight(in WorldFrame frame, long start)
    {
        while (!frame.Maps.AdvanceDraft(frame.View, frame.Light.ToSun))
        {
            Gl.SubmitBatch();
            if (Stopwatch.GetElapsedTime(start).TotalMilliseconds > HiddenMilliseconds) return false;
        }

        return true;
    }

    /// <summary>Draws the next band of the draft at rest, or all of it if there is no image to show meanwhile. Returns true when it is complete.</summary>
    private bool Settle(bool isHidden, long start)
    {
        HasImage |= _state == State.InMotion;
        var rows = _frame.Size.Height / (isHidden ? BandsPerHiddenDraft : HasImage ? FramesPerDraft : 1) + 1;
        if (_state != State.Settling)
        {
            if (_state == State.InMotion) _motion.Stretch(Image, _frame.Size);
            _state = State.Settling;
            _settledRows = 0;
            // Whatever changes between the bands is patched afterwards.
            _version = DrawnWorld.Current.Changes.Version;
            _lightGeneration = _frame.Maps.Generation;
        }

        if (!isHidden)
        {
            DrawBand(rows);
            return _settledRows >= _frame.Size.Height;
        }

        // The finished draft is presented in a frame of its own.
        if (_settledRows >= _frame.Size.Height) return true;
        do
        {
            DrawBand(rows);
            Gl.SubmitBatch();
        }
        while (_settledRows < _frame.Size.Height && Stopwatch.GetElapsedTime(start).TotalMilliseconds < HiddenMilliseconds);

        return false;
    }

    private void DrawBand(int rows)
    {
        var band = (_frame.Size with { Bottom = _settledRows, Top = _settledRows + rows }).Intersect(_frame.Size);
        if (!band.IsEmpty) DrawDraft(band);
        _settledRows += rows;
    }

    private void Rebuild()
    {
        _state = State.AtRest;
        HasImage = true;
        _isPostponed = false;
        _unrefined = _frame.Size;
        _fading = default;
        _edited.Clear();
        _unpatched.Clear();
        Image.Begin();
        var program = FullscreenPass.Use("EdgeSmoothing", Draft.Color);
        program.Set(Uniforms.TargetSize, new Vector2(_frame.Size.Width, _frame.Size.Height));
        program.Set(Uniforms.Vignette, 0f);
        _resources.Fullscreen.Draw();
    }

    private void DrawDraft(PixelRect region)
    {
        Draft.Begin(region);
        Gl.Clear(_frame.View.Background);
        _scene.Begin(_frame, _frame.Size, isLive: false);
        _scene.DrawStatic(region, ShaderPass.Draft);
    }

    /// <summary>A large patch waits one frame: the UI responds first, and no frame pays for both light maps and image.</summary>
    private bool PostponesPatch(float redrawnShare)
    {
        var isLarge = redrawnShare > LargeChange || _edited.Area > _frame.Size.Area * LargeChange;
        return _isPostponed = !_isPostponed && isLarge && _unpatched.IsEmpty;
    }

    /// <summary>Redraws the draft where the static world changed, and carries the difference over into the image.</summary>
    private bool PatchEdits(double now)
    {
        SelectPatch();
        if (_patch.IsEmpty) return false;
        _editedAt = now;
        // The layer is redrawn after every patch, so it can hold the old draft meanwhile.
        var oldDraft = Layer;
        foreach (var rect in _patch) Gl.Copy(Draft, oldDraft, rect.Inflate(PatchReach + SmoothingReach, _frame.Size));
        foreach (var rect in _patch) DrawDraft(rect);
        var program = FullscreenPass.Use("Patch", Draft.Color);
        program.SetTexture(Uniforms.OldDraft, oldDraft.Color);
        program.Set(Uniforms.TargetSize, new Vector2(_frame.Size.Width, _frame.Size.Height));
        foreach (var rect in _patch)
        {
            // The last row of the band before was smoothed with what this one has replaced.
            var smoothed = rect.Inflate(SmoothingReach, _frame.Size);
            Image.Begin(smoothed);
            _resources.Fullscreen.Draw(Blending.StraightClearingAlpha);
            _editedWhileRefining.Add(smoothed);
        }

        return true;
    }

    /// <summary>
    /// Selects as much of the edited region as fits into one frame. Newer edits wait until the older ones are done.
    /// </summary>
    private void SelectPatch()
    {
        _patch.Clear();
        if (_unpatched.IsEmpty)
        {
            foreach (var rect in _edited) _unpatched.Add(rect);
            _edited.Clear();
        }

        var budget = _frame.Size.Area / FramesPerDraft;
        while (budget > 0 && !_unpatched.IsEmpty)
        {
            var band = _unpatched.Take(budget);
            _patch.Add(band);
            budget -= band.Area;
        }
    }

    private void FindEdits()
    {
        var changes = DrawnWorld.Current.Changes;
        if (_lightGeneration != _frame.Maps.Generation || !changes.HasHistorySince(_version))
        {
            _refinement.Cancel();
            _edited.Add(_unrefined = _frame.Size);
        }
        else
            for (var version = _version; version < changes.Version; version++) AddEdit(changes[version]);

        _version = changes.Version;
        _lightGeneration = _frame.Maps.Generation;
    }

    private void AddEdit(in StaticChange change)
    {
        if ((_frame.View.Layers & (1 << change.Layer)) == 0) return;
        var bounds = change.Bounds;
        // The object and its shadow must show at once. Its soft effects reach farther and wait for the refinement.
        var visible = change.AffectsLight ? _frame.CoveringShadow(Grow(bounds, Math.Clamp(bounds.Size.Y * 0.2f, 0.6f, 2)), depth: 2) : _frame.Covering(bounds);
        var affected = change.AffectsLight
            ? _frame.CoveringShadow(Grow(bounds, Math.Clamp(bounds.Size.Y * 3, 5, 16)), Math.Max(0, bounds.Min.Y - _frame.Light.FloorHeight))
            : _frame.Covering(Grow(bounds, 1));
        _edited.Add(visible.Inflate(3, _frame.Size));
        _unrefined = _unrefined.Union(affected.Union(visible).Inflate(8, _frame.Size));

        static Bounds Grow(in Bounds box, float metres) => new(box.Min - new Vector3(metres, 0, metres), box.Max + new Vector3(metres, 0, metres));
    }

    private void Refine(long updateStart, double now)
    {
        // Strips drawn before and after an edit differ in their lighting, so wait for a series of edits to end, up to a timeout.
        if (_unrefined.IsEmpty && _refinement.Region.IsEmpty) _refinedAt = now;
        var isEditing = now - _editedAt < EditPauseSeconds && now - _refinedAt < LongestWaitSeconds;
        // A screenshot redraws the shadow map with the moving objects in it.
        if (!_refinement.Region.IsEmpty && (isEditing || !_frame.Maps.IsShadowStatic))
        {
            _unrefined = _unrefined.Union(_refinement.Region);
            _refinement.Cancel();
        }

        if (_refinement.Region.IsEmpty)
        {
            if (_unrefined.IsEmpty || !_fading.IsEmpty || isEditing) return;

            // First, so that it takes its share of what was mapped for the first image.
            var output = RefinedImage;
            if (!_refinement.Prepare(_frame)) return;
            _refinement.Start(_frame, _unrefined, output, temporaryDepth: Layer);
            _unrefined = default;
            _editedWhileRefining.Clear();
        }

        var region = _refinement.Region;
        _moving.ForgetDepth();
        Gl.Finish();
        if (!_refinement.Advance(UpdateMilliseconds - Stopwatch.GetElapsedTime(updateStart).TotalMilliseconds)) return;
        _fading = region;
        _fadedAt = _refinedAt = now;
        _fadeEnd = now + FadeSeconds;
        if (region == _frame.Size) Refined?.Invoke(_refinement.Milliseconds);
    }

    /// <summary>Blends the refined region into the image, linearly over several frames.</summary>
    private bool Fade(double now)
    {
        var isDue = now >= _fadeEnd || now - _fadedAt >= MovingInterval;
        if (_fading.IsEmpty || !isDue) return false;
        foreach (var rect in _editedWhileRefining) Blend(Image, RefinedImage, rect, 1, patchesOnly: true);
        _editedWhileRefining.Clear();
        Blend(RefinedImage, Image, _fading, (float)Math.Min(1, (now - _fadedAt) / (_fadeEnd - _fadedAt)), patchesOnly: false);
        _fadedAt = now;
        if (now >= _fadeEnd) _fading = default;
        return true;
    }

    private void Blend(GpuTarget from, GpuTarget? to, PixelRect region, float opacity, bool patchesOnly)
    {
        _resources.Begin(to, region);
        var program = FullscreenPass.Use("Fade", from.Color);
        program.Set(Uniforms.Opacity, opacity);
        program.Set(Uniforms.PatchesOnly, patchesOnly ? 1f : 0f);
        _resources.Fullscreen.Draw(Blending.Premultiplied);
    }
}
