using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Input;
using Korvex.Engine.Ui;
using Korvex.Vantor.Core.BuildInventory.Controllers;
using Korvex.Vantor.Core.BuildInventory.DisplayElements;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs;
using Korvex.Vantor.System.Bootstraps;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.EndToEnd.BuildMenu;

/// <summary>Plays the build menu of the real game with the pointer. Tiles have no names of their own, so they are found by their resource.</summary>
internal sealed class MenuPlayer : IDisposable
{
    public MenuPlayer(string challenge = "TestBoard")
    {
        StartSettings.Challenge = challenge;
        Game.Start();
        Press("Content/Build");
    }

    public PlayedGame Game { get; } = new();

    public TestHost Host => Game.Host;

    public static BuildInventoryController Controller => Find.First<BuildInventoryController>()!;

    /// <summary>All structures of the display that is shown, visible or not.</summary>
    public static List<ResourceRef<StructureResource>> Entries =>
        [.. Controller.CurrentListDisplay.RawData.Cast<StructureResourceBuildEntryConfig>().Select(static entry => entry.Resource)];

    /// <summary>The structure tiles that have views, in the list's order.</summary>
    public static List<OptimizedStructureInventoryListItem> Tiles =>
        [.. Views<OptimizedStructureInventoryListItem>().OrderBy(static tile => tile.Index)];

    public static List<T> Views<T>()
        where T : Component =>
        Controller.CurrentListDisplay.ContentParent.GetComponentsInChildren<T>();

    public void Dispose() => Game.Dispose();

    public void Press(string path)
    {
        Game.Ui.Press(path);
        Settle();
    }

    public void PointerDown(SceneObject target)
    {
        Host.Input.Pointer = ScreenGestures.Centre(target);
        Host.Run();
        Assert.True(EventSystem.Current.TargetAt(Host.Input.Pointer)?.IsWithin(target), $"{target.Path} cannot be pressed.");
        Host.Input.Hold(MouseButton.Left);
        Host.Run();
    }

    public void PointerUp()
    {
        Host.Input.Release(MouseButton.Left);
        Host.Run(2);
    }

    public void Click(SceneObject target)
    {
        PointerDown(target);
        PointerUp();
    }

    public void MovePointer(Vector2 step, int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            Host.Input.Pointer += step;
            Host.Run();
        }
    }

    /// <summary>Scrolls the collapsed list to a structure and returns its tile.</summary>
    public OptimizedStructureInventoryListItem ScrollTo(ResourceRef<StructureResource> structure)
    {
        Controller.CurrentListDisplay.ScrollTo(Entries.IndexOf(structure), 0.5f, 0.5f);
        Host.Run(2);
        return Tiles.Single(tile => tile.Resource == structure);
    }

    public void Settle() => Game.Settle();
}
