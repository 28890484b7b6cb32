/*
 * Sets up a test board per test and drives structure placement through the structure service, as a
 * player's drag and drop would. The constructor subscribes to the placement notifications, and
 * each one becomes a short text in a list that tests compare with the order they expect. The
 * helpers change inventory and tuning, place or tap, and look up the resulting markers, containers
 * and meshes. Disposal ends the subscriptions, lets the game run on and fails the test if the
 * board collected errors.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Entities;
using Korvex.Library.Component.Notification;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.HUD;
using Korvex.Vantor.Core.Structures.Notifications;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.System.Entities;
using Korvex.Vantor.System.ServiceWrappers;

namespace Korvex.Vantor.EndToEnd.Structures;

/// <summary>Base of the placement tests: the test board with a new player's inventory, and a record of the notifications.</summary>
public abstract class StructureTests : IDisposable
{
    /// <summary>
    /// Holds the removal of all subscriptions in one delegate, so a single call ends them.
    /// </summary>
    private Action? _unsubscribe;

    protected StructureTests() => RecordNotifications();

    protected TestBoard Board { get; } = new();

    protected List<string> Notifications { get; } = [];

    protected IStructureService Service => Board.Service<IStructureService>();

    protected static IStructuresDataReader Reader => TestBoard.Reader<IStructuresDataReader>();

    /// <summary>
    /// A missing parent object gives an empty list here, whereas Containers below throws in that
    /// case.
    /// </summary>
    protected static List<NotOwnedStructureMarker> Markers => Find.Named("NotOwnedMarkers")?.GetComponentsInChildren<NotOwnedStructureMarker>() ?? [];

    protected static List<StructurePlacementContainer> Containers =>
        Find.Named("StructurePlacementContainers")!.GetComponentsInChildren<StructurePlacementContainer>();

    protected static IEnumerable<int> NotOwned => Reader.GetNotOwnedStructures().Select(static id => id.Index);

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        // The using block disposes the board even if the assertion on its errors fails.
        using (Board)
        {
            _unsubscribe?.Invoke();
            // Thirty more frames let errors from work that is still running reach the board before
            // they are checked.
            Board.Host.Run(30);
            Assert.Empty(Board.Errors);
        }
    }

    /// <summary>Tiles of 8 m, a limit of four not-owned structures and so on, instead of the game's tuning.</summary>
    protected void UseDefaultTuning()
    {
        // The old subscriptions go first and the field is cleared, or a notification could be
        // listed twice and Dispose would call the old removals again.
        _unsubscribe?.Invoke();
        _unsubscribe = null;
        Board.WithDefaultStructureTuning();
        RecordNotifications();
    }

    protected static int CountAtHand(string kind) => TestBoard.Reader<IInventoryDataReader>().GetLocalItemCount(BoardBrushing.Kind(kind));

    /// <summary>
    /// The field is found by its name in a string, so renaming it in the config breaks this without
    /// a compile error.
    /// </summary>
    protected static void SetLimit(int limit) =>
        BoardBrushing.Tune(BoardBrushing.Config<StructuresGlobalConfig>(), "_notOwnedStructuresMaxPlacementCount", limit);

    /// <summary>The first mesh of every structure entity, from west to east.</summary>
    protected static List<RenderMesh> Meshes()
    {
        var world = EntityWorld.Default;
        var roots = new List<Entity>();
        // Copies the query's result into a list, which can then be sorted by position. A structure
        // without any mesh among its linked members makes First throw.
        world.Query(typeof(EcsStructureTag)).CopyTo(roots);
        return
        [
            .. roots
                .OrderBy(root => world.Get<EntityTransform>(root).Position.X)
                .Select(root => world.Get<RenderMesh>(world.Get<LinkedGroup>(root).Members.First(world.Has<RenderMesh>))),
        ];
    }

    protected void Own(string kind, int count) =>
        Board.Host.Await(Board.Service<IInventoryService>().ChangeQuantity(count, new(BoardBrushing.Kind(kind).Guid)));

    protected void BeginDrag(string kind)
    {
        // The kind must be selected before the placement begins, because BeginStructurePlacement
        // takes no argument that names it.
        Service.SetSelectedStructureResourceRef(BoardBrushing.Kind(kind), immediately: false);
        Service.BeginStructurePlacement();
    }

    /// <summary>Drags and drops within one frame.</summary>
    protected void Place(string kind, float x, float z = 0)
    {
        BeginDrag(kind);
        Service.MoveBeingPlacedStructure(new Vector3(x, 0, z));
        Service.TryPlaceBeingPlacedStructure();
        // Clears the selection, so that the next Place starts without a kind left over from this
        // one.
        Service.SetSelectedStructureResourceRef(default, immediately: false);
    }

    /// <summary>Places structures 40 m apart, too far to snap.</summary>
    protected void PlaceRow(string kind, int count)
    {
        // Three structures stand at x = -200, -160 and -120.
        for (var i = 0; i < count; i++) Place(kind, -200 + 40 * i);
    }

    protected void Tap(Vector2 ground)
    {
        Board.Press(ground);
        Board.Release();
        Board.Host.Run(40);
    }

    private void RecordNotifications()
    {
        Record<StructurePlacementBeganNotification>(static _ => "began");
        Record<StructurePickedUpNotification>(static pickedUp => $"picked up {pickedUp.StructureId.Index}");
        // A dropped structure with index 5 is listed as "moved 5" if it stood on the board before,
        // otherwise as "placed 5".
        Record<StructurePlacedNotification>(static placed => $"{(placed.WasMovingStructure ? "moved" : "placed")} {placed.StructureId.Index}");
        Record<StructureDestroyedNotification>(static destroyed => $"destroyed {destroyed.StructureId.Index}");
        Record<StructurePlacementFinishedNotification>(static _ => "finished");
        Record<BeingPlacedStructureCanceledNotification>(static _ => "canceled");
    }

    /// <summary>
    /// Passing the field by reference lets each call add its own removal to the shared delegate.
    /// </summary>
    private void Record<T>(Func<T, string> describe)
        where T : INotification =>
        NotificationBuses.Core.Subscribe<T>(notification => Notifications.Add(describe(notification)), ref _unsubscribe);
}
