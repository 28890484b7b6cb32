using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>
/// Everything that stands in the world and can be drawn, whoever put it there: scene objects, entities, terrain. A thing
/// is known by the number that <see cref="Add"/> gives it. Cameras pick their lists from here.
/// </summary>
public sealed class DrawnWorld
{
    private const float LargestProp = 40;

    private static readonly HostValue<DrawnWorld> _current = new(static () => new DrawnWorld());

    private readonly Dictionary<DrawKind, DrawBatch> _batches = [];
    private readonly List<DrawBatch> _order = [];
    private readonly Stack<int> _free = [];
    private readonly List<int> _moving = [];
    private Thing[] _things = new Thing[64];
    private int _used;

    public static DrawnWorld Current => _current.Value;

    public int Count => _used - _free.Count;

    /// <summary>Grows when the standing picture changes: what was added, removed, tinted or put elsewhere.</summary>
    public int StillVersion { get; private set; }

    /// <summary>Grows while things move from frame to frame, such as sails and boats.</summary>
    public int MovingVersion { get; private set; }

    internal IReadOnlyList<DrawBatch> Batches => _order;

    /// <summary>The number of the new thing; it stays valid until it is removed.</summary>
    public int Add(in DrawKind kind, in Matrix4x4 placement, DetailRange? detail = null)
    {
        if (!_free.TryPop(out var id))
        {
            id = _used++;
            GrowingArray.Reserve(ref _things, _used);
        }

        _things[id] = new Thing { Detail = detail, LastMove = -2 };
        Insert(id, BatchFor(kind), placement);
        StillVersion++;
        return id;
    }

    public void Remove(int id)
    {
        TakeOut(id);
        if (_things[id].IsMoving) _moving.Remove(id);
        _things[id] = default;
        _free.Push(id);
        StillVersion++;
    }

    public void Place(int id, in Matrix4x4 placement)
    {
        ref var thing = ref _things[id];
        if (thing.Cell.Placements[thing.Slot] == placement) return;
        NoteMove(id);
        var square = DrawBatch.SquareOf(placement);
        if (square == thing.Square)
        {
            thing.Cell.Place(thing.Slot, placement);
            return;
        }

        var batch = thing.Batch;
        TakeOut(id, keepsBatch: true);
        Insert(id, batch, placement);
    }

    /// <summary>Mixed over the thing's own colours; the alpha is the strength, 0 leaves it as it is.</summary>
    public void Tint(int id, Color overlay)
    {
        ref var thing = ref _things[id];
        if (thing.Tint == overlay.ToVector()) return;
        thing.Tint = overlay.ToVector();
        thing.Cell.Tint(thing.Slot, thing.Tint);
        StillVersion++;
    }

    /// <summary>Another mesh, material or layer for a thing that stays where it is.</summary>
    public void Change(int id, in DrawKind kind)
    {
        if (_things[id].Batch.Kind == kind) return;
        var placement = PlacementOf(id);
        TakeOut(id);
        Insert(id, BatchFor(kind), placement);
        StillVersion++;
    }

    public void SetDetail(int id, DetailRange? detail)
    {
        ref var thing = ref _things[id];
        thing.Detail = detail;
        thing.Cell.SetDetail(thing.Slot, detail);
        StillVersion++;
    }

    public DrawKind KindOf(int id) => _things[id].Batch.Kind;

    public Matrix4x4 PlacementOf(int id) => _things[id].Cell.Placements[_things[id].Slot];

    /// <summary>A mesh was changed in place, or a material's looks.</summary>
    public void MarkChanged() => StillVersion++;

    /// <summary>Once a frame: what has come to rest belongs to the standing picture again.</summary>
    internal void SettleMoving()
    {
        var frame = EngineHost.Current.Frame;
        for (var i = _moving.Count - 1; i >= 0; i--)
        {
            ref var thing = ref _things[_moving[i]];
            if (thing.LastMove >= frame - 1) continue;
            thing.IsMoving = false;
            _moving.RemoveAt(i);
            StillVersion++;
        }
    }

    /// <summary>
    /// Fills a camera's list. Solid things of a kind become one item with many placements; see-through ones stand alone,
    /// because they are drawn from far to near.
    /// </summary>
    internal void Collect(DrawList list, in Frustum frustum, int layers, Vector3 eye, bool shadowsOnly = false)
    {
        var quality = Quality.Current;
        foreach (var batch in _order)
        {
            var kind = batch.Kind;
            if (batch.Count == 0 || (layers & (1 << kind.Layer)) == 0) continue;
            if (shadowsOnly && !(kind.CastsShadow && kind.Material.CastsShadow)) continue;
            if (kind.Mesh.IsDestroyed || kind.Material.IsDestroyed) continue;
            var meshBounds = kind.Mesh.Bounds;
            var first = list.PlacementCount;
            var farthest = meshBounds.Size.Length() < LargestProp ? quality.SceneryDistance : float.PositiveInfinity;
            foreach (var cell in batch.Cells)
            {
                var bounds = batch.BoundsOf(cell, meshBounds);
                if (frustum.Sees(bounds) && Vector3.Distance(bounds.Center, eye) < farthest) list.Take(cell, eye, quality.DetailFactor);
            }

            list.Close(kind, first, eye);
        }
    }

    /// <summary>Round everything that throws a shadow on some layers.</summary>
    internal Bounds BoundsOf(int layers)
    {
        Bounds? all = null;
        foreach (var batch in _order)
        {
            var kind = batch.Kind;
            if (batch.Count == 0 || (layers & (1 << kind.Layer)) == 0 || !kind.CastsShadow || kind.Mesh.IsDestroyed) continue;
            var meshBounds = kind.Mesh.Bounds;
            foreach (var cell in batch.Cells)
            {
                var bounds = cell.BoundsFor(meshBounds);
                all = all?.Union(bounds) ?? bounds;
            }
        }

        return all ?? default;
    }

    private DrawBatch BatchFor(in DrawKind kind)
    {
        if (_batches.TryGetValue(kind, out var batch)) return batch;
        batch = new DrawBatch(kind);
        _batches[kind] = batch;
        _order.Add(batch);
        return batch;
    }

    private void Insert(int id, DrawBatch batch, in Matrix4x4 placement)
    {
        ref var thing = ref _things[id];
        thing.Batch = batch;
        thing.Square = DrawBatch.SquareOf(placement);
        thing.Cell = batch.CellFor(thing.Square);
        thing.Slot = thing.Cell.Add(id, placement, thing.Tint, thing.Detail);
        batch.Added(thing.Cell);
    }

    private void TakeOut(int id, bool keepsBatch = false)
    {
        var thing = _things[id];
        var moved = thing.Cell.RemoveAt(thing.Slot);
        if (moved >= 0) _things[moved].Slot = thing.Slot;
        thing.Batch.Removed(thing.Cell);
        if (thing.Batch.Count > 0 || keepsBatch) return;
        _batches.Remove(thing.Batch.Kind);
        _order.Remove(thing.Batch);
    }

    // A single move is a change of the standing picture. Moves in frame after frame are an animation.
    private void NoteMove(int id)
    {
        var frame = EngineHost.Current.Frame;
        ref var thing = ref _things[id];
        if (thing.IsMoving || thing.LastMove == frame - 1)
        {
            if (!thing.IsMoving) _moving.Add(id);
            thing.IsMoving = true;
            MovingVersion++;
        }
        else StillVersion++;

        thing.LastMove = frame;
    }

    private struct Thing
    {
        public DrawBatch Batch;
        public DrawCell Cell;
        public int Slot;
        public (int X, int Z) Square;
        public Vector4 Tint;
        public DetailRange? Detail;
        public long LastMove;
        public bool IsMoving;
    }
}
