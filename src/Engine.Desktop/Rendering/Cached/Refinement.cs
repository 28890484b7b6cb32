using System.Diagnostics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>
/// Draws the full look of a region of the static world in steps of a few milliseconds, spread over as many frames as it takes.
/// Each stage covers the region in strips of cells before the next one starts.
/// </summary>
internal sealed class Refinement(GpuResources resources)
{
    private const double StepMilliseconds = 7;
    private const double InitialCellsPerStep = 2;
    private const int CellSize = 128;
    private const int ShadowCellSize = 512;

    /// <summary>Comes before the first <see cref="FullStage"/>.</summary>
    private const int ShadowStage = -1;

    private readonly FullPainter _full = new(resources);

    /// <summary>For each stage, how many cells fit into a step on this machine.</summary>
    private readonly double[] _cellsPerStep = new double[(int)FullStage.Output + 2];

    private Task? _preparing;
    private WorldFrame _frame;
    private GpuTarget _output = null!;
    private (PixelRect Size, int Quality) _targetsFor;
    private PixelRect _stageRegion;
    private int _stage;
    private int _cell;

    /// <summary>Empty while no refinement is running.</summary>
    public PixelRect Region { get; private set; }

    /// <summary>The drawing time of the current or last refinement, without the compilation of shaders.</summary>
    public double Milliseconds { get; private set; }

    /// <summary>Returns false while the memory for a new shadow map or new targets is still being mapped.</summary>
    public bool Prepare(in WorldFrame frame)
    {
        if (_preparing is null)
        {
            var hasTargets = !_full.Targets.IsEmpty && _targetsFor == (frame.Size, Quality.Level);
            if (hasTargets && frame.Maps.HasShadow) return true;
            _full.Begin(frame);
            int[] missing = [.. hasTargets ? [] : _full.TextureSizes, .. frame.Maps.HasShadow ? (int[])[] : [frame.Maps.ShadowBytes]];
            _preparing = NativeHeap.Reserve(missing, trims: true);
        }

        if (!_preparing.IsCompleted) return false;
        _preparing = null;
        return true;
    }

    /// <param name="frame">The view.</param>
    /// <param name="region">What to refine of it.</param>
    /// <param name="output">Receives the result.</param>
    /// <param name="temporaryDepth">A target whose depth attachment may be overwritten.</param>
    public void Start(in WorldFrame frame, PixelRect region, GpuTarget output, GpuTarget temporaryDepth)
    {
        // Regions read their surroundings from the intermediate targets, so these are kept between refinements.
        if (_targetsFor != (frame.Size, Quality.Level))
        {
            _full.Targets.Release();

            GpuDeleteQueue.Empty();

            // The cost per cell depends on the quality level: a cell of a smaller shadow map covers more of the town.
            Array.Fill(_cellsPerStep, InitialCellsPerStep);
        }

        // A region alone would read empty surroundings.
        if (_full.Targets.IsEmpty) region = frame.Size;
        _targetsFor = (frame.Size, Quality.Level);
        _frame = frame;
        _output = output;
        _full.TemporaryDepth = temporaryDepth;
        _full.Begin(frame);
        Region = region;
        Milliseconds = 0;
        _stage = ShadowStage;
        _stageRegion = frame.Maps.BeginShadow(includesMoving: false);
        _cell = 0;
    }

    public void Cancel() => Region = default;

    /// <summary>Takes at least one step, and more while they fit into the budget. Returns true when the output is complete.</summary>
    public bool Advance(double budgetMilliseconds)
    {
        Gl.Finish();
        var start = Stopwatch.GetTimestamp();
        do
        {
            if (!_stageRegion.IsEmpty && !Step()) continue;
            if (_stage == ShadowStage) _frame.Maps.EndShadow();
            if (_stage == (int)FullStage.Output)
            {
                Region = default;
                _full.ReleaseBand();
                NativeHeap.FreeReserved();
                return true;
            }

            do _stage++;
            while (!_full.Uses((FullStage)_stage));
            _stageRegion = Region;
            _cell = 0;
        }
        while (Stopwatch.GetElapsedTime(start).TotalMilliseconds <= budgetMilliseconds - StepMilliseconds);

        return false;
    }

    public void Release()
    {
        Cancel();
        _full.Release();
    }

    /// <summary>Draws the next cells; returns true at the end of the stage.</summary>
    private bool Step()
    {
        var size = _stage == ShadowStage ? ShadowCellSize : CellSize;
        var (columns, rows) = ((_stageRegion.Width + size - 1) / size, (_stageRegion.Height + size - 1) / size);
        var (row, column) = Math.DivRem(_cell, columns);
        ref var cellsPerStep = ref _cellsPerStep[_stage + 1];
        var wanted = Math.Max(1, (int)cellsPerStep);
        var width = Math.Min(wanted, columns - column);
        var height = width == columns ? Math.Min(wanted / columns, rows - row) : 1;
        var (left, bottom) = (_stageRegion.Left + column * size, _stageRegion.Bottom + row * size);
        var strip = new PixelRect(left, bottom, left + width * size, bottom + height * size).Intersect(_stageRegion);

        var compileCount = GpuProgram.CompileCount;
        var start = Stopwatch.GetTimestamp();
        resources.CompilesLeft = 1;
        if (_stage == ShadowStage) _frame.Maps.DrawShadow(strip);
        else _full.DrawStatic((FullStage)_stage, strip, _output);
        Gl.Finish();
        var elapsed = Stopwatch.GetElapsedTime(start).TotalMilliseconds;

        resources.CompilesLeft = null;

        // Compiling all programs of a new level at once would stall the frame, so the strip is repeated until it needs no more. Only then
        // does its time show how fast the driver draws.
        if (GpuProgram.CompileCount != compileCount) return false;
        Milliseconds += elapsed;

        // The next strip may contain far more geometry than this one, so the size grows slowly.
        var fitting = width * height * StepMilliseconds / Math.Max(elapsed, 0.01);
        cellsPerStep = Math.Clamp(fitting, 1, Math.Max(cellsPerStep * 1.5, 2));
        _cell += width * height;
        return _cell >= columns * rows;
    }
}
