/*
 * Stores drawable objects in batches of equal kind, split into static and moving, and within a
 * batch in ground grid cells. An id indexes the entry table, which records the object's batch,
 * cell and slot. A change takes the instance out of its cell and inserts it again, possibly into
 * another batch, and reports the affected region to Changes or raises MovingVersion. Refresh runs
 * before drawing to pick up in-place modifications and settled objects; Collect then culls by
 * batch, cell and instance into a draw list.
 */
using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>Selects the objects that are collected into a draw list.</summary>
[Flags]
public enum DrawFilter
{
    Static = 1,
    Moving = 2,
    All = Static | Moving,
}

/// <summary>
/// All drawable objects of the world: renderers, entities and terrain, each under the id that <see cref="Add"/> returns. Static
/// objects may be cached by the renderer and report their changes; moving ones are drawn every frame. An object is moving while
/// it is marked so, or while it keeps changing.
/// </summary>
public sealed class DrawnWorld
{
    /// <summary>
    /// Batches whose mesh bounds have a diagonal below this are subject to the preset's
    /// SceneryDistance.
    /// </summary>
    private const float LargestProp = 40;

    /// <summary>An unmarked object counts as moving after this many changes in quick succession.</summary>
    private const int ChangesUntilMoving = 3;

    private const double QuickSuccessionSeconds = 0.2;
    /// <summary>
    /// Longer than the quick-succession time, so an object that still changes now and then does not
    /// flip between static and moving.
    /// </summary>
    private const double SettleSeconds = 0.5;

    private static readonly HostValue<DrawnWorld> _current = new(static () => new DrawnWorld());

    private readonly Dictionary<(DrawKind Kind, bool IsMoving), DrawBatch> _batches = [];
    /// <summary>
    /// The same batches as in the dictionary, in order of creation, for iteration.
    /// </summary>
    private readonly List<DrawBatch> _order = [];
    private readonly Stack<int> _free = [];
    /// <summary>
    /// Ids in moving batches, whether marked or found to keep changing.
    /// </summary>
    private readonly List<int> _moving = [];
    /// <summary>
    /// Filled completely before any update, because updating alters the batches and cells being
    /// enumerated.
    /// </summary>
    private readonly List<int> _modified = [];
    private Entry[] _entries = new Entry[64];
    private int _used;
    private int _globalsStamp;

    public static DrawnWorld Current => _current.Value;

    public int Count => _used - _free.Count;

    public StaticChanges Changes { get; } = new();

    /// <summary>Increases with every change of a moving object.</summary>
    public int MovingVersion { get; private set; }

    /// <summary>Returns the new object's id, which is valid until it is removed.</summary>
    public int Add(in DrawKind kind, in Matrix4x4 placement, DetailRange? detail = null, bool isMoving = false)
    {
        if (!_free.TryPop(out var id))
        {
            id = _used++;
            GrowingArray.Reserve(ref _entries, _used);
        }

        // The change counter starts at zero, and further changes in this frame are not counted.
        _entries[id] = new Entry { IsMarked = isMoving, ChangeFrame = Time.Frame, ChangeTime = Time.ExactRealSeconds };
        if (isMoving) _moving.Add(id);
        Insert(BatchFor(kind, isMoving), new DrawInstance(id, placement, default, default, detail));
        Report(id, affectsLight: true);
        return id;
    }

    public void Remove(int id)
    {
        // Must come first, as the report reads the bounds from the cell that the object is about
        // to leave.
        Report(id, affectsLight: true);
        var batch = _entries[id].Batch;
        if (batch.IsMoving) _moving.Remove(id);
        RemoveFromCell(id);
        DropIfEmpty(batch);
        _entries[id] = default;
        _free.Push(id);
    }

    public void Place(int id, in Matrix4x4 placement)
    {
        var instance = InstanceOf(id);
        // Setting an equal placement is not a change, so it neither reports anything nor counts
        // towards moving.
        if (instance.Placement != placement) Update(KindOf(id), instance with { Placement = placement }, affectsLight: true);
    }

    /// <summary>Mixes a colour over the object's own; alpha is the strength.</summary>
    public void Tint(int id, Color overlay)
    {
        var instance = InstanceOf(id);
        if (instance.Tint != overlay.ToVector()) Update(KindOf(id), instance with { Tint = overlay.ToVector() }, affectsLight: false);
    }

    /// <summary>Changes the object's mesh, material or layer.</summary>
    public void Change(int id, in DrawKind kind)
    {
        var old = KindOf(id);
        if (old == kind) return;
        // True if only the material differs and shadow casting and queue stay the same; such a
        // swap is reported as not affecting light.
        var isRecoloured = old with { Material = kind.Material } == kind && old.Material.CastsShadow == kind.Material.CastsShadow &&
                           old.Material.Queue == kind.Material.Queue;
        Update(kind, InstanceOf(id), affectsLight: !isRecoloured);
    }

    public void SetDetail(int id, DetailRange? detail)
    {
        var instance = InstanceOf(id);
        if (instance.Detail != detail) Update(KindOf(id), instance with { Detail = detail }, affectsLight: true);
    }

    /// <summary>Marks an object as moving, or returns it to the static world at once.</summary>
    public void MarkMoving(int id, bool isMoving)
    {
        ref var entry = ref _entries[id];
        // Unmarking an object that was only found to keep changing does nothing here; Refresh
        // returns it to the static world once it settles.
        if (entry.IsMarked == isMoving) return;
        entry.IsMarked = isMoving;
        SetMoving(id, isMoving);
    }

    /// <summary>Whether an object is marked as moving, and not just found to keep changing.</summary>
    public bool IsMarkedMoving(int id) => _entries[id].IsMarked;

    public DrawKind KindOf(int id) => _entries[id].Batch.Kind;

    public Bounds BoundsOf(int id) => InstanceOf(id).Bounds;

    /// <summary>Before drawing: detects meshes and materials that were modified in place, and objects that have come to rest.</summary>
    internal void Refresh()
    {
        FindModified();
        // The kind and placement are the same, but reinserting computes the bounds anew from the
        // modified mesh. It also counts as a change, so an object whose material is modified every
        // frame becomes moving.
        foreach (var id in _modified) Update(KindOf(id), InstanceOf(id), affectsLight: true);
        // Backwards, because settling an object removes its id from this list.
        for (var i = _moving.Count - 1; i >= 0; i--)
        {
            ref var entry = ref _entries[_moving[i]];
            // Needs both frames and time: after a single one-second frame, an object that changed
            // in the previous frame has not settled.
            var hasSettled = entry.ChangeFrame < Time.Frame - 1 && Time.ExactRealSeconds - entry.ChangeTime > SettleSeconds;
            if (hasSettled && !entry.IsMarked) SetMoving(_moving[i], false);
        }
    }

    /// <summary>Adds the visible objects to a list: one item for each opaque batch, one for each transparent instance.</summary>
    internal void Collect(DrawList list, in Frustum frustum, int layers, Vector3 eye, DrawFilter filter = DrawFilter.All, bool shadowsOnly = false)
    {
        var quality = Quality.Current;
        foreach (var batch in _order)
        {
            var kind = batch.Kind;
            if ((layers & (1 << kind.Layer)) == 0 || (filter & (batch.IsMoving ? DrawFilter.Moving : DrawFilter.Static)) == 0) continue;
            if (shadowsOnly && !(kind.CastsShadow && kind.Material.CastsShadow)) continue;
            if (kind.Mesh.IsDestroyed || kind.Material.IsDestroyed) continue;
            // Tells Close where this batch's placements begin.
            var first = list.PlacementCount;
            var farthest = batch.MeshBounds.Size.Length() < LargestProp ? quality.SceneryDistance : float.PositiveInfinity;
            foreach (var cell in batch.Cells)
            {
                var bounds = cell.Bounds;
                // The distance is measured to the centre of the cell's bounds, so props disappear
                // by whole cells here.
                if (frustum.Intersects(bounds) && Vector3.Distance(bounds.Center, eye) < farthest) list.Take(cell, frustum, eye, quality.DetailFactor);
            }

            list.Close(batch, first, eye);
        }
    }

    /// <summary>The bounds of all objects on the given layers.</summary>
    internal Bounds BoundsOf(int layers, DrawFilter filter, bool shadowsOnly = false)
    {
        Bounds? all = null;
        foreach (var batch in _order)
        {
            var kind = batch.Kind;
            if ((layers & (1 << kind.Layer)) == 0 || (filter & (batch.IsMoving ? DrawFilter.Moving : DrawFilter.Static)) == 0) continue;
            if ((shadowsOnly && !kind.CastsShadow) || kind.Mesh.IsDestroyed) continue;
            // Starts from the first cell's bounds; starting from default bounds would always
            // include the origin.
            foreach (var cell in batch.Cells) all = all?.Union(cell.Bounds) ?? cell.Bounds;
        }

        return all ?? default;
    }

    /// <summary>
    /// Returns a copy, which stays usable after the object has left its cell.
    /// </summary>
    private DrawInstance InstanceOf(int id) => _entries[id].Cell.Instances[_entries[id].Slot];

    private void FindModified()
    {
        _modified.Clear();
        var globals = ShaderGlobals.Values;
        var haveGlobalsChanged = globals.Stamp != _globalsStamp;
        _globalsStamp = globals.Stamp;
        foreach (var batch in _order)
        {
            // PollChange stands first so that it runs for each batch and takes over the new stamp
            // and mesh bounds, even if the globals have changed too.
            if (!batch.PollChange() && !(haveGlobalsChanged && batch.Kind.Material.Shader.ReadsAnyOf(globals))) continue;
            foreach (var cell in batch.Cells)
                foreach (ref readonly var instance in cell.Instances)
                    _modified.Add(instance.Id);
        }
    }

    private void Update(in DrawKind kind, in DrawInstance instance, bool affectsLight)
    {
        var id = instance.Id;
        // May move the object to a moving batch, so the batch is read only afterwards.
        CountChange(id);
        Report(id, affectsLight);
        var old = _entries[id].Batch;
        var oldBounds = InstanceOf(id).Bounds;
        RemoveFromCell(id);
        Insert(old.Kind == kind ? old : BatchFor(kind, old.IsMoving), instance);
        // Only after inserting: if the kind is unchanged, the batch may have been empty for a
        // moment and must survive.
        DropIfEmpty(old);
        var isSameRegion = InstanceOf(id).Bounds == oldBounds && kind.Layer == old.Kind.Layer;
        // The first report covered the region left behind; a static object that changed bounds or
        // layer also reports its new one.
        if (!isSameRegion && !old.IsMoving) Report(id, affectsLight);
    }

    private void CountChange(int id)
    {
        ref var entry = ref _entries[id];
        // Several changes in one frame, such as a new placement and a tint, count once.
        if (entry.ChangeFrame == Time.Frame) return;
        // Consecutive frames count as quick at any frame rate. Changes in frames 10, 11 and 12
        // raise the counter to 1, 2 and 3, and the object becomes moving in frame 12.
        var isQuick = entry.ChangeFrame == Time.Frame - 1 || Time.ExactRealSeconds - entry.ChangeTime < QuickSuccessionSeconds;
        entry.QuickChanges = isQuick ? Math.Min(entry.QuickChanges + 1, ChangesUntilMoving) : 1;
        entry.ChangeFrame = Time.Frame;
        entry.ChangeTime = Time.ExactRealSeconds;
        if (entry.QuickChanges == ChangesUntilMoving) SetMoving(id, true);
    }

    private void SetMoving(int id, bool isMoving)
    {
        var old = _entries[id].Batch;
        if (old.IsMoving == isMoving) return;
        if (isMoving) _moving.Add(id);
        else
        {
            _moving.Remove(id);
            // It takes three quick changes again before the object counts as moving.
            _entries[id].QuickChanges = 0;
        }

        var instance = InstanceOf(id);
        // Reported before and after the switch, so that both worlds learn of it: one report goes
        // to the static changes, the other raises MovingVersion.
        Report(id, affectsLight: true);
        RemoveFromCell(id);
        Insert(BatchFor(old.Kind, isMoving), instance);
        DropIfEmpty(old);
        Report(id, affectsLight: true);
    }

    private void Report(int id, bool affectsLight)
    {
        var batch = _entries[id].Batch;
        if (batch.IsMoving) MovingVersion++;
        else Changes.Add(new StaticChange(InstanceOf(id).Bounds, batch.Kind.Layer, affectsLight));
    }

    private DrawBatch BatchFor(in DrawKind kind, bool isMoving)
    {
        if (_batches.TryGetValue((kind, isMoving), out var batch)) return batch;
        batch = new DrawBatch(kind, isMoving);
        _batches[(kind, isMoving)] = batch;
        _order.Add(batch);
        return batch;
    }

    private void Insert(DrawBatch batch, in DrawInstance instance)
    {
        ref var entry = ref _entries[instance.Id];
        entry.Batch = batch;
        entry.Cell = batch.CellAt(instance.Placement);
        // Bounds are computed here from the batch and placement, so whatever bounds the caller
        // passes are ignored.
        entry.Slot = entry.Cell.Add(instance with { Bounds = batch.BoundsAt(instance.Placement) });
        batch.Added(entry.Cell);
    }

    private void RemoveFromCell(int id)
    {
        var entry = _entries[id];
        var moved = entry.Cell.RemoveAt(entry.Slot);
        // The last instance fills the gap, so its entry must follow. Removing slot 1 of 4 moves
        // the instance from slot 3 to slot 1; removing the last slot moves none and gives -1.
        if (moved >= 0) _entries[moved].Slot = entry.Slot;
        entry.Batch.Removed(entry.Cell);
    }

    private void DropIfEmpty(DrawBatch batch)
    {
        if (batch.Count > 0) return;
        _batches.Remove((batch.Kind, batch.IsMoving));
        _order.Remove(batch);
    }

    private struct Entry
    {
        public DrawBatch Batch;
        public DrawCell Cell;
        public int Slot;
        public bool IsMarked;
        public long ChangeFrame;
        public double ChangeTime;
        public int QuickChanges;
    }
}
