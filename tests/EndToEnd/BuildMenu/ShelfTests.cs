/*
 * Plays the shelf and the expanded grid of the build menu with pointer, wheel and keys, and checks
 * what ends up selected in the data readers. Each test starts in the build view with the shelf
 * closed and opens it by pressing a tool; pressing the same tool again closes it. Press waits
 * until the game has settled, whereas Game.Ui.Press does not, and tests use the latter where the
 * moments right after a click matter. Tiles and Views return the views that exist at that moment,
 * so a test keeps a tile in a variable when it must follow the same view. Dispose fails a test
 * that logged errors.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Animation;
using Korvex.Engine.Input;
using Korvex.Engine.Ui;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Core;
using Korvex.Testing;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.BuildInventory.DisplayElements;
using Korvex.Vantor.Core.BuildInventory.EntryConfigs;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.Bulldozing.Config;
using Korvex.Vantor.Core.Bulldozing.Data;
using Korvex.Vantor.Core.ChallengeRequirements.Data.FilterDefinitions;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Config;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Shared.ReferenceGetters;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Filtering.Services;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.System.AssetLoading;
using Korvex.Vantor.System.Persistence.DataAccess;
using Vantor.Common.Balancing.Model.Road;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.EndToEnd.BuildMenu;

/// <summary>Choosing from the shelf and the grid.</summary>
public sealed class ShelfTests : IDisposable
{
    private readonly MenuPlayer _player = new();

    private static IStructuresDataReader Structures => DataReaders.Cache.Require<IStructuresDataReader>();

    private static List<OptimizedStructureInventoryListItem> Tiles => MenuPlayer.Tiles;

    public void Dispose()
    {
        // Copied while the game still exists and asserted after it is disposed, so the game is
        // closed even when the assertion fails.
        var errors = _player.Host.Log.Errors.ToList();
        _player.Dispose();
        Assert.Empty(errors);
    }

    [Fact]
    public void The_shelf_comes_with_a_tool_and_lists_owned_structures_first_each_group_by_name()
    {
        Assert.False(_player.Game.Ui.IsVisible("Track/Bar"));

        _player.Press("Tools/Buildings");

        var inventory = DataReaders.Cache.Require<IInventoryDataReader>();
        // Structures without a cost are not listed. False sorts before true, so those with a count
        // above zero come first, and names are compared ordinally within each group.
        var expected = Balancing.GetAllRefs<StructureResource>().Where(static s => s.Get().Cost is not null)
            .OrderBy(s => inventory.GetLocalItemCount(s) == 0).ThenBy(static s => s.Get().Name, StringComparer.Ordinal);
        Assert.Equal(expected, MenuPlayer.Entries);
        Assert.Equal(5, Tiles[0].ItemCount);
        // Views exist only for the tiles in or near the visible part, far fewer than the entries;
        // a count outside this range means too few or too many were created.
        Assert.InRange(Tiles.Count, 8, 11);
        Assert.All(Tiles, static tile => Assert.NotNull(tile.Owner.FindChild("Picture")!.GetComponent<Image>()!.Sprite));

        _player.Press("Tools/Buildings");
        Assert.False(_player.Game.Ui.IsVisible("Track/Bar"));
    }

    [Fact]
    public void A_shelf_scrolled_past_its_end_returns_within_a_second()
    {
        _player.Press("Tools/Buildings");
        var shelf = Find.First<OptimizedBuildInventoryListDisplay>()!;

        // Position 1 is the end of the list, so this overshoots it by a fifth of the scroll range.
        shelf.NormalizedPosition = 1.2;
        // Fifty frames of 0.02 s make up the one second. The position then has to match to three
        // decimals, and to six after 25 more frames.
        _player.Host.Run(50, 0.02f);

        Assert.Equal(1, shelf.NormalizedPosition, 3);
        _player.Host.Run(25);
        Assert.Equal(1, shelf.NormalizedPosition, 6);
    }

    [Fact]
    public void Dragging_a_tile_up_picks_its_structure_while_the_list_stands_still()
    {
        _player.Press("Tools/Buildings");
        var tile = Tiles[4];
        var place = ScreenGestures.Centre(tile.Owner);

        _player.PointerDown(tile.Owner);
        // Moves 192 to the left and 320 up in total. The sideways part would shift the list if the
        // drag were also taken as scrolling.
        _player.MovePointer(new Vector2(-12, 20), 16);

        Assert.True(Structures.BeingPlacedStructureSelected);
        Assert.Equal(tile.Resource, Structures.SelectedStructureResourceRef);
        Assert.Equal(place, ScreenGestures.Centre(tile.Owner));
        Assert.True(tile.GetComponent<Animator>()!.GetBool("Picked"));

        // Brings the pointer back down by the same 320 and then moves it 200 to the left. The list
        // must still not scroll, since the gesture has already become a pick, and letting go over
        // the shelf drops the choice.
        _player.MovePointer(new Vector2(0, -20), 16);
        _player.MovePointer(new Vector2(-20, 0), 10);
        _player.PointerUp();
        _player.Host.Run(10);
        Assert.Equal(place, ScreenGestures.Centre(tile.Owner));
        Assert.False(Structures.BeingPlacedStructureSelected);
        Assert.False(tile.GetComponent<Animator>()!.GetBool("Picked"));
    }

    [Fact]
    public void A_sideways_drag_and_the_wheel_scroll_the_list_also_after_a_shaky_click()
    {
        _player.Press("Tools/Buildings");
        _player.PointerDown(Tiles[6].Owner);
        _player.MovePointer(new Vector2(-25, 0), 30);
        // Holding still for 20 frames takes the speed out of the drag, so the list is not flung on
        // release and the first index stays predictable.
        _player.MovePointer(Vector2.Zero, 20);
        _player.PointerUp();
        var first = Tiles[0].Index;
        Assert.InRange(first, 2, 4);
        Assert.False(Structures.BeingPlacedStructureSelected);

        _player.PointerDown(Tiles[2].Owner);
        // Moves only 6 in each direction, as an unsteady hand does during a click. That must
        // neither select a structure nor leave the list unable to scroll.
        _player.MovePointer(new Vector2(2, 2), 3);
        _player.PointerUp();
        Assert.False(Structures.IsStructureSelected);
        _player.Host.Input.Scroll(-6);
        _player.Host.Run(40);
        Assert.True(Tiles[0].Index > first + 1);
    }

    [Theory]
    [InlineData(1024, 768)]
    [InlineData(1920, 1080)]
    public void List_and_grid_keep_the_row_and_the_grid_fills_its_width(int width, int height)
    {
        _player.Press("Tools/Buildings");
        _player.Press("Buttons/More");
        // The size changes while the grid is open, so the grid has to lay itself out again.
        _player.Host.Host.Services.Device.ScreenSize = new Vector2(width, height);
        _player.Settle();
        var top = ScreenGestures.Centre(Tiles[0].Owner).Y;
        // Tiles of one row share exactly the same height, which gives the number of columns
        // without knowing it in advance.
        var firstRow = Tiles.Where(tile => ScreenGestures.Centre(tile.Owner).Y == top).ToList();
        Assert.Equal(MenuPlayer.Controller.CurrentListDisplay.ContentParent.Size.X, firstRow.Sum(static tile => ((RectTransform)tile.Transform).Size.X), 0.1f);
        _player.Press("Buttons/More");

        // Puts an entry from the middle of the second row at the start of the shelf. With 6
        // columns that is entry 8, whose row holds 6 to 11, so the grid must open with entry 6
        // first.
        MenuPlayer.Controller.CurrentListDisplay.ScrollTo(firstRow.Count + 2, 0, 0);
        _player.Host.Run();
        _player.Press("Buttons/More");
        Assert.Equal(firstRow.Count, Tiles[0].Index);

        // Closing the grid keeps the start of that row as the first tile of the shelf.
        _player.Press("Buttons/More");
        Assert.Equal(firstRow.Count, Tiles[0].Index);
    }

    /// <summary>
    /// The cases lie on both sides of two limits. Held still, 0.19 s is too short and 0.21 s is
    /// enough; at 0.21 s, a drift of 3 per frame (63 in total) still counts as holding, while 11
    /// per frame (231 in total) is a fling.
    /// </summary>
    [Theory]
    [InlineData(19, 0, false)]
    [InlineData(21, 0, true)]
    [InlineData(21, 3, true)]
    [InlineData(21, 11, false)]
    public void Holding_a_tile_of_the_grid_picks_its_structure_unless_it_is_released_or_flung(int hundredths, int pixelsPerFrame, bool picks)
    {
        _player.Press("Tools/Buildings");
        _player.Press("Buttons/More");
        var rowSize = Tiles.Count(tile => ScreenGestures.Centre(tile.Owner).Y == ScreenGestures.Centre(Tiles[0].Owner).Y);
        // The third tile of the third row, so that the shelf has to start at that row and not at
        // entry 0 when the grid closes.
        var structure = Tiles[2 * rowSize + 2].Resource;

        _player.PointerDown(Tiles[2 * rowSize + 2].Owner);
        for (var i = 0; i < hundredths; i++)
        {
            _player.Host.Input.Pointer += new Vector2(pixelsPerFrame, 0);
            // Frames of 0.01 s make the number of steps equal to the hundredths of a second held.
            _player.Host.Run(1, 0.01f);
        }

        // A picked structure stays under the held button, and the movement that follows drags it
        // upwards; in the other cases it must do nothing.
        if (!picks) _player.PointerUp();
        _player.MovePointer(Vector2.UnitY * 4, 10);

        Assert.Equal((picks, picks), (!MenuPlayer.Controller.IsInventoryExpanded, Structures.BeingPlacedStructureSelected));
        if (picks) Assert.Equal((structure, 2 * rowSize), (Structures.SelectedStructureResourceRef, Tiles[0].Index));
    }

    [Fact]
    public void A_click_on_a_structure_in_stock_closes_the_grid_and_says_to_drag_it()
    {
        _player.Press("Tools/Buildings");
        _player.Press("Buttons/More");
        var structure = Tiles[1].Resource;

        _player.Click(Tiles[1].Owner);

        var hint = Find.Named("Advice")!.FindChild("Hint")!;
        // The hint fades in, so the test waits until it is nearly opaque before reading it.
        _player.Host.RunUntil(() => hint.GetComponent<CanvasGroup>()!.Alpha > 0.9f);
        Assert.Contains("drag it", hint.GetComponentInChildren<Label>()!.Text);
        Assert.False(MenuPlayer.Controller.IsInventoryExpanded);
        // The click only gives advice: the same structure is still the second tile and nothing is
        // selected.
        Assert.Equal((structure, false), (Tiles[1].Resource, Structures.IsStructureSelected));
    }

    [Fact]
    public void Enter_on_a_focused_tool_button_does_what_a_click_does()
    {
        _player.Press("Tools/Buildings");
        // The press has left the focus on the tool button, so Enter acts on it and closes the
        // shelf as a second click would.
        _player.Host.PressKey(Key.Enter);
        _player.Settle();

        Assert.Equal(BuildToolType.None, DataReaders.Cache.Require<BuildToolsDataReader>().ActiveTool);
        Assert.False(_player.Game.Ui.IsVisible("Track/Bar"));
    }

    [Fact]
    public void One_road_is_on_at_a_time_and_a_filter_leaves_the_choice_alone()
    {
        _player.Press("Tools/Roads");
        var roads = DataReaders.Cache.Require<RoadGraphDataReader>();
        var tiles = MenuPlayer.Views<OptimizedRoadInventoryListItem>();
        Assert.False(roads.IsActiveRoadSelected);
        Assert.All(tiles, static tile => Assert.DoesNotContain('_', tile.GetComponentInChildren<Label>()!.Text));

        _player.Click(tiles[0].Owner);
        _player.Click(tiles[1].Owner);
        // Refreshes the filter for structures while roads are shown. Neither the active road nor
        // the toggle of its tile may change.
        _player.Game.Require<IFilteringService>().UpdateFilteredStructures();
        _player.Host.Run(2);
        Assert.Equal(tiles[1].Resource, roads.GetActiveRoadResource());
        Assert.Equal([tiles[1]], tiles.Where(static tile => tile.GetComponent<Toggle>()!.IsOn));

        _player.Settle();
        // Clicking the road that is already on turns it off.
        _player.Click(tiles[1].Owner);
        Assert.False(roads.IsActiveRoadSelected);
    }

    [Fact]
    public void A_filtered_shelf_is_as_wide_as_before_when_the_player_returns_to_it()
    {
        _player.Press("Tools/Buildings");
        var width = ShelfWidth();
        // The filter leaves a single entry, which alone would need far less room than the full
        // list.
        _player.Game.Require<IFilteringService>().ApplyCustomStructureFilter(new StructureIdFilterDefinition(Tiles[0].Resource), "One of these");

        _player.Press("Tools/Roads");
        // The roads shelf is narrower, which proves that the width really changed in between and
        // was restored on return.
        Assert.True(ShelfWidth() < width);
        _player.Press("Tools/Buildings");

        Assert.Single(MenuPlayer.Entries);
        Assert.Equal(width, ShelfWidth());

        // Finds the display on each call, so the width is that of the list shown at the moment.
        static float ShelfWidth() => ((RectTransform)Find.First<OptimizedBuildInventoryListDisplay>()!.Transform).Size.X;
    }

    [Fact]
    public void A_hint_that_could_not_be_seen_is_still_shown_later()
    {
        var hint = Find.Named("Advice")!.FindChild("Hint")!;
        hint.SetActive(false);
        // The shelf starts closed, so six presses open it three times and leave it closed. The
        // next press opens it again, and the hint must come up because none of the earlier
        // openings could show it.
        for (var i = 0; i < 6; i++) _player.Press("Tools/Buildings");
        hint.SetActive(true);

        // Does not settle, so that the wait below sees the hint while it is up.
        _player.Game.Ui.Press("Tools/Buildings");

        _player.Host.RunUntil(() => hint.GetComponent<CanvasGroup>()!.Alpha > 0.9f);
    }

    [Fact]
    public void An_icon_that_arrives_late_does_not_replace_that_of_the_next_binding()
    {
        _player.Press("Tools/Clear");
        var tile = MenuPlayer.Views<OptimizedBulldozingInventoryListItem>()[0];
        var picture = tile.Owner.FindChild("Picture")!.GetComponent<Image>()!;
        var entries = MenuPlayer.Controller.CurrentListDisplay.RawData;
        var ownIcon = picture.Sprite;
        var otherConfig = Assets.GetFromCache<BulldozerConfig>(((BulldozingResourceBuildEntryConfig)entries[1]).Resource.AssetId!)!;
        // Drops the loaded icon of the second entry, so binding to it has to load the icon again,
        // and the delay set next makes it arrive late.
        QuendelContainer.Get<IAddressableAssetsProvider>().Release(otherConfig.BulldozerIcon.RuntimeKey);
        _player.Host.Host.Scenes.LoadDelay = 5;

        tile.OnUiUpdate(entries[1]);
        // The old picture is cleared at once, so the tile does not show the icon of the wrong
        // entry while loading.
        Assert.Null(picture.Sprite);
        tile.OnUiUpdate(entries[0]);
        // Gives the delayed icon time to arrive. The tile is bound to the first entry again by
        // then and must ignore it.
        _player.Settle();

        Assert.Same(ownIcon, picture.Sprite);
    }

    [Fact]
    public void A_road_that_the_configuration_hides_is_not_listed()
    {
        var all = Balancing.GetAllRefs<RoadResource>();
        var hidden = all[1].Guid.ToString();
        // The same road is listed twice, so a duplicate in the configuration must neither fail nor
        // hide another road.
        BoardBrushing.Tune(BoardBrushing.Config<RoadsGlobalConfig>(), "_roadGuidsToHideFromInventory", new List<string> { hidden, hidden });

        Assert.Equal(all.Where(road => road != all[1]), new RoadResourceReferenceGetter().GetAllRefs());
    }

    [Fact]
    public void A_road_chosen_in_the_grid_closes_it_and_stays_on()
    {
        _player.Press("Tools/Roads");
        // Expands the list through the controller instead of a button.
        MenuPlayer.Controller.OnToggleInventoryExtension(true);
        _player.Settle();
        var chosen = MenuPlayer.Views<OptimizedRoadInventoryListItem>()[1];

        _player.Click(chosen.Owner);
        _player.Settle();

        Assert.False(MenuPlayer.Controller.IsInventoryExpanded);
        // The views are fetched again after the grid has closed, and Single also proves that no
        // second tile is on.
        Assert.Equal(chosen.Resource, MenuPlayer.Views<OptimizedRoadInventoryListItem>().Single(static tile => tile.GetComponent<Toggle>()!.IsOn).Resource);
        Assert.Equal(chosen.Resource, DataReaders.Cache.Require<RoadGraphDataReader>().GetActiveRoadResource());
    }

    [Fact]
    public void Each_brush_goes_to_its_own_service_and_a_withdrawn_choice_is_ignored()
    {
        _player.Press("Tools/Nature");
        var nature = DataReaders.Cache.Require<NatureBrushDataReader>();
        var tiles = MenuPlayer.Views<OptimizedBrushInventoryListItem>();
        var trees = tiles.Single(static tile => tile.Resource.Get().Name == "Brush_Trees");
        var fence = tiles.Single(static tile => tile.Resource.Get().Name == "Brush_Fence");

        _player.Click(trees.Owner);
        _player.Settle();
        Assert.Equal((true, trees.Resource), (nature.IsNatureBrushActive(), nature.ActiveNatureBrush));

        _player.Click(fence.Owner);
        _player.Settle();
        // The fence is a brush too, but choosing it must end the nature brush and not become the
        // active one there.
        Assert.False(nature.IsNatureBrushActive());

        // With the delay, loading is still under way when the toggle goes off again in the same
        // frame. The choice must not take effect once the loading ends.
        _player.Host.Host.Scenes.LoadDelay = 5;
        trees.GetComponent<Toggle>()!.IsOn = true;
        trees.GetComponent<Toggle>()!.IsOn = false;
        _player.Settle();
        Assert.False(nature.IsNatureBrushActive());
    }

    [Fact]
    public void A_bulldozer_is_chosen_from_the_shelf_and_clearing_everything_asks_first()
    {
        _player.Press("Tools/Buildings");
        _player.PointerDown(Tiles[3].Owner);
        // Drags 360 straight up and off the shelf, so letting go places the structure: one more on
        // the board, and 4 left in stock.
        _player.MovePointer(new Vector2(0, 20), 18);
        _player.PointerUp();
        Assert.Equal((1, 4), (CountOwnStructures(), Tiles[3].ItemCount));

        _player.Press("Tools/Clear");
        var tile = MenuPlayer.Views<OptimizedBulldozingInventoryListItem>()[0];
        _player.Click(tile.Owner);
        Assert.Equal(tile.Resource, DataReaders.Cache.Require<BulldozingDataReader>().ActiveBulldozer);

        _player.Press("Buttons/ClearAll");
        // Declining must leave the placed structure alone; only the confirmation below removes it.
        _player.Press("ClearAllQuestion/Keep");
        Assert.Equal(1, CountOwnStructures());

        _player.Press("Buttons/ClearAll");
        _player.Press("ClearAllQuestion/Confirm");
        Assert.Equal(0, CountOwnStructures());
        Assert.False(_player.Game.Ui.IsVisible("ClearAllQuestion"));
    }

    [Fact]
    public void A_double_click_leaves_a_tool_chosen_and_a_later_click_puts_it_away()
    {
        var tools = DataReaders.Cache.Require<BuildToolsDataReader>();
        // The first press does not settle, so the second follows it as the other half of a double
        // click and must not close the tool again.
        _player.Game.Ui.Press("Tools/Roads");
        _player.Press("Tools/Roads");
        Assert.Equal(BuildToolType.RoadNetwork, tools.ActiveTool);

        _player.Press("Tools/Roads");
        Assert.Equal(BuildToolType.None, tools.ActiveTool);
    }

    /// <summary>
    /// Each case names a tool, the button that opens a panel on its shelf, and the path of that
    /// panel.
    /// </summary>
    [Theory]
    [InlineData("Buildings", "Filter", "Upper/FilterMenu")]
    [InlineData("Buildings", "More", "Main/Catalogue")]
    [InlineData("Clear", "ClearAll", "ClearAllQuestion")]
    public void Escape_closes_a_panel_of_the_shelf_and_never_opens_it(string tool, string toggle, string panel)
    {
        _player.Press("Tools/" + tool);
        _player.Press("Buttons/" + toggle);
        Assert.True(_player.Game.Ui.IsVisible(panel));

        // The first Escape closes the panel. The second finds it closed and must not act as a
        // toggle that brings it back.
        for (var press = 0; press < 2; press++)
        {
            _player.Host.PressKey(Key.Escape);
            _player.Settle();
            Assert.False(_player.Game.Ui.IsVisible(panel));
        }
    }

    [Theory]
    [InlineData("Roads")]
    [InlineData("Nature")]
    [InlineData("Clear")]
    public void Escape_puts_the_chosen_tile_back_and_then_closes_the_shelf(string tool)
    {
        // A small screen leaves the lists less room, so that scrolling can move the chosen tile
        // out of view.
        _player.Host.Host.Services.Device.ScreenSize = new Vector2(800, 600);
        _player.Settle();
        _player.Press("Tools/" + tool);
        _player.Click(MenuPlayer.Views<Toggle>()[0].Owner);
        _player.Settle();
        Assert.True(HasToolInHand());
        var list = MenuPlayer.Controller.CurrentListDisplay;
        // Scrolls to the last entry before Escape, so the choice has to be withdrawn even if its
        // tile has no view at that time. Scrolling back then checks that the tile does not return
        // switched on.
        list.ScrollTo(list.RawData.Count - 1, 1, 1);

        PressEscape();
        list.ScrollTo(0, 0, 0);
        _player.Settle();
        Assert.False(HasToolInHand());
        Assert.DoesNotContain(MenuPlayer.Views<Toggle>(), static tile => tile.IsOn);
        // The first Escape only puts the tool down; the shelf closes with the second.
        Assert.True(_player.Game.Ui.IsVisible("Track/Bar"));

        PressEscape();
        Assert.False(_player.Game.Ui.IsVisible("Track/Bar"));
        Assert.Equal(BuildToolType.None, DataReaders.Cache.Require<BuildToolsDataReader>().ActiveTool);

        void PressEscape()
        {
            _player.Host.PressKey(Key.Escape);
            _player.Settle();
        }

        // Asks the three readers together, because each case fills a different one.
        static bool HasToolInHand() =>
            DataReaders.Cache.Require<RoadGraphDataReader>().IsActiveRoadSelected ||
            DataReaders.Cache.Require<NatureBrushDataReader>().IsBrushSelected ||
            DataReaders.Cache.Require<BulldozingDataReader>().IsBulldozerSelected;
    }

    [Fact]
    public void Escape_hides_the_buy_button_before_it_closes_the_shelf()
    {
        _player.Press("Tools/Buildings");
        // Takes a structure that is not owned, since a click on one in stock gives a hint instead
        // of a buy button.
        var tile = Tiles.First(static tile => tile.ItemCount == 0);
        _player.Click(tile.Owner);
        Assert.True(tile.GetComponent<Animator>()!.GetBool("Active"));

        // The first Escape leaves the shelf open and hides the button; the second closes the shelf
        // as well.
        foreach (var isOpen in new[] { true, false })
        {
            _player.Host.PressKey(Key.Escape);
            _player.Settle();
            Assert.Equal((isOpen, false), (_player.Game.Ui.IsVisible("Track/Bar"), tile.GetComponent<Animator>()!.GetBool("Active")));
        }
    }

    [Fact]
    public void Choosing_a_bulldozer_closes_the_question_whether_to_clear_everything()
    {
        _player.Press("Tools/Clear");
        _player.Press("Buttons/ClearAll");

        // The question is still open at this point, so the click also proves that it does not
        // cover the tile.
        _player.Click(MenuPlayer.Views<OptimizedBulldozingInventoryListItem>()[0].Owner);

        Assert.False(_player.Game.Ui.IsVisible("ClearAllQuestion"));
    }

    [Fact]
    public void The_question_whether_to_clear_everything_replaces_the_hint()
    {
        var hint = Find.Named("Advice")!.FindChild("Hint")!.GetComponent<CanvasGroup>()!;
        // Does not settle, because the question has to come up while the hint is still showing.
        _player.Game.Ui.Press("Tools/Clear");
        _player.Host.RunUntil(() => hint.Alpha > 0.9f);

        _player.Game.Ui.Press("Buttons/ClearAll");
        // Twenty frames are enough for the hint to fade; afterwards its opacity must be exactly 0.
        _player.Host.Run(20);

        Assert.Equal((true, 0), (_player.Game.Ui.IsVisible("ClearAllQuestion"), hint.Alpha));
    }

    [Fact]
    public void The_shelf_is_put_away_with_the_build_view_and_works_again_afterwards()
    {
        _player.Press("Tools/Buildings");
        // The grid is left open when the view changes, so that leaving has to put away both the
        // grid and the shelf.
        _player.Press("Buttons/More");

        _player.Press("Content/View");
        _player.Press("Content/Build");
        Assert.False(_player.Game.Ui.IsVisible("Track/Bar"));

        _player.Press("Tools/Buildings");
        // Pressing alone already selects the structure, so no drag is needed to see that the tiles
        // respond again.
        _player.PointerDown(Tiles[1].Owner);
        Assert.Equal(Tiles[1].Resource, Structures.SelectedStructureResourceRef);
    }

    /// <summary>
    /// Counts only structures placed in the user's space, so those the board brings from other
    /// sources do not change the result.
    /// </summary>
    private static int CountOwnStructures() => Structures.GetAllStructuresData().Count(static s => s.Id.PlacementSource == PlacementSource.UserSpace);
}
