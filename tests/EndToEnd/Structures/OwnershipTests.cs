/*
 * Checks how placed structures and the inventory keep each other in step: who gets an owned copy,
 * which structures stay unpaid and carry a marker, and what happens at the limit of unpaid ones.
 * Most tests set the number of owned copies, place structures, then buy, destroy, reload or tap,
 * and compare the ids in NotOwned with the copies still at hand. Ids count up from 0 in order of
 * placement, so the expected lists also tell which structure was chosen. The later tests use the
 * same board for the card that opens on a tapped structure and for the camera that follows it.
 * Tests that reload must save first, which ReenterArea does.
 */
using System.Numerics;
using System.Reflection;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Input;
using Korvex.Engine.Ui;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Services;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Data;
using Korvex.Vantor.EndToEnd.BuildMenu;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.EndToEnd.Structures;

/// <summary>Placed structures and the inventory: limits, purchases, markers and loading.</summary>
public sealed class OwnershipTests : StructureTests
{
    [Fact]
    public void Beyond_the_owned_copies_structures_get_markers_and_the_oldest_gives_way_at_the_limit()
    {
        UseDefaultTuning();
        Own("Kiosk", 1);

        // The Z positions are -200, -120 and -40. Kiosk 0 takes the owned copy and kiosks 1 and 2
        // are unpaid, which is still too few for a warning.
        for (var i = 0; i < 3; i++) Place("Kiosk", -200, -200 + 80 * i);
        Assert.False(Board.Ui.IsVisible("PlacementWarning/Reason"));
        Place("Kiosk", -200, 40);
        Assert.StartsWith("3 unpaid", Board.Ui.TextOf("PlacementWarning/Reason"));
        Place("Kiosk", -200, 120);
        Board.Host.Run();
        Assert.StartsWith("4 unpaid", Board.Ui.TextOf("PlacementWarning/Reason"));
        Assert.Equal(0, CountAtHand("Kiosk"));
        Assert.Equal([1, 2, 3, 4], NotOwned);
        Notifications.Clear();
        // With four unpaid kiosks the limit is reached. The sixth kiosk therefore removes number
        // 1, the oldest unpaid one, and not number 0, which is older but owned.
        Place("Kiosk", -200, 200);
        Board.Host.Run(30);

        Assert.Equal(["began", "destroyed 1", "placed 5", "finished"], Notifications);
        Assert.StartsWith("Kiosk went back", Board.Ui.TextOf("PlacementWarning/Reason"));
        Assert.Equal([2, 3, 4, 5], NotOwned);
        // Kiosk 1 stood at -120 and has lost its marker. Kiosks 2 to 5 stand at -40, 40, 120 and
        // 200.
        Assert.Equal([-40f, 40f, 120f, 200f], Markers.Select(static marker => marker.Transform.Position.Z).Order());
        Assert.Equal(1, Assert.Single(Reader.GetPlacedStructureAmounts(Reader)).Value);
        // One owned and four unpaid kiosks are left to draw.
        Assert.Equal(5, Meshes().Count);
    }

    [Fact]
    public void A_limit_of_zero_refuses_what_is_not_owned()
    {
        SetLimit(0);
        Own("Villa", 1);

        PlaceRow("Villa", 2);

        // The first villa uses the owned copy. The second would be unpaid, so its placement begins
        // and is canceled without a structure being stored.
        Assert.Equal(["began", "placed 0", "finished", "began", "canceled"], Notifications);
    }

    [Fact]
    public void A_pack_that_does_not_cover_all_converts_the_oldest_and_removes_only_their_markers()
    {
        // The row starts at X -200 and has a step of 40, so villas 0 to 6 stand at -200 to 40.
        PlaceRow("Villa", 7);
        Board.Host.Await(Board.Service<IInventoryService>().ChangeQuantity(BoardBrushing.Kind("Villa").Get().Cost!.Quantity, Goods.Coins));

        Board.Host.Await(Board.Service<IInventoryService>().PurchaseStructureAsync(BoardBrushing.Kind("Villa")));
        Board.Host.Run(30);

        // The pack covers five of the seven villas, beginning with the oldest. Villas 5 and 6 at X
        // 0 and 40 remain, and no copy is left at hand.
        Assert.Equal([5, 6], NotOwned);
        Assert.Equal([0f, 40f], Markers.Select(static marker => marker.Transform.Position.X).Order());
        Assert.Equal(0, CountAtHand("Villa"));
    }

    [Fact]
    public void A_pack_bought_on_a_card_pays_for_that_structure_first()
    {
        PlaceRow("Villa", 7);
        Board.Host.Await(Board.Service<IInventoryService>().ChangeQuantity(BoardBrushing.Kind("Villa").Get().Cost!.Quantity, Goods.Coins));

        // X 40 is villa 6, the newest. It is paid first and the other four copies go to villas 0
        // to 3, so 4 and 5 stay unpaid, whereas a purchase without a card would leave 5 and 6.
        Tap(new(40, 0));
        Board.Ui.Press("EditStructure/Card/Buttons/Buy");
        Board.Host.RunUntil(() => NotOwned.Count() < 7);

        Assert.Equal([4, 5], NotOwned);
    }

    [Fact]
    public void A_structure_is_not_free_when_a_pack_that_arrives_during_its_drag_gives_its_copy_away()
    {
        Own("Villa", 1);
        PlaceRow("Villa", 7);
        Board.Host.Await(Board.Service<IInventoryService>().ChangeQuantity(BoardBrushing.Kind("Villa").Get().Cost!.Quantity, Goods.Coins));
        var answer = new TaskCompletionSource();
        // Holding back the server's answer lets the test destroy a villa and begin a drag while
        // the purchase is still under way.
        Board.Game.Faults.Delay("POST", "inventory", answer.Task);
        var purchase = Board.Service<IInventoryService>().PurchaseStructureAsync(BoardBrushing.Kind("Villa"));
        // Villa 0 is the owned one, so destroying it frees its copy and the drag begins with one
        // villa at hand.
        Service.DestroyStructure(Reader.GetUserStructurePlacementOrder()[0]);
        BeginDrag("Villa");
        Service.MoveBeingPlacedStructure(new Vector3(100, 0, 100));

        answer.SetResult();
        Board.Host.Await(purchase);
        // By now the five new copies and the freed one have gone to the six unpaid villas 1 to 6.
        // Ownership must be decided at the drop and not at the start of the drag, or villa 7 would
        // be placed for free.
        Service.TryPlaceBeingPlacedStructure();
        Board.Host.Run(30);

        Assert.Equal(0, CountAtHand("Villa"));
        Assert.Equal([7], NotOwned);
        Assert.Single(Markers);
    }

    [Fact]
    public void A_structure_whose_pack_arrives_during_its_drag_replaces_no_unpaid_one()
    {
        // Two unpaid kiosks fill the limit of 2, so an unpaid villa would have to push one out.
        // The copies that arrive before the drop make the villa an owned one, and four of the five
        // stay at hand.
        SetLimit(2);
        PlaceRow("Kiosk", 2);
        BeginDrag("Villa");
        Service.MoveBeingPlacedStructure(new Vector3(100, 0, 100));

        Own("Villa", 5);
        Service.TryPlaceBeingPlacedStructure();

        Assert.Equal([0, 1], NotOwned);
        Assert.Equal(4, CountAtHand("Villa"));
    }

    [Fact]
    public void Markers_survive_quick_changes_once_and_hide_in_the_diorama_view()
    {
        Place("Villa", 0);
        var id = Reader.GetOldestPlacedNotOwnedStructureId();
        // Two frames are too short for a marker to finish appearing or vanishing, so each round
        // interrupts the one before. Exactly one marker must remain and none may be doubled.
        for (var i = 0; i < 3; i++)
        {
            Service.TryPickupStructure(id);
            Board.Host.Run(2);
            Service.CancelCurrentStructurePlacement();
            Board.Host.Run(2);
        }

        Board.Host.Run(30);
        Assert.Single(Markers);

        Board.Service<ICameraService>().SetViewMode(CameraViewMode.Diorama, isChangeSmooth: false);
        Board.Host.Run(30);
        Assert.Empty(Markers);
        Board.Service<ICameraService>().SetViewMode(CameraViewMode.Build, isChangeSmooth: false);
        Board.Host.Run(30);
        // A marker that exists but is still shrunk to nothing would not be visible, hence the
        // check of the pin's scale.
        Assert.True(Assert.Single(Markers).Owner.FindChild("Pin")!.Transform.LocalScale.X > 0);

        // No frame passes between these three calls, so the marker is asked to go, return and go
        // again at once.
        Service.TryPickupStructure(id);
        Service.CancelCurrentStructurePlacement();
        Service.DestroyStructure(id);
        Board.Host.Run(30);
        Assert.Empty(Markers);
    }

    [Fact]
    public void A_pin_is_drawn_with_the_interface_over_its_structure()
    {
        Place("Kiosk", 0);
        Board.Host.Run(40);
        var card = Assert.Single(Find.Named("NotOwnedMarkers")!.GetComponentsInChildren<Image>(), static image => image.Name == "Card");
        // The card must not be drawn on a canvas in the world. Its position can then be compared
        // directly with the screen position of the structure.
        Assert.NotEqual(CanvasKind.World, card.Canvas!.RenderKind);
        // Two views show that the pin follows its structure when the camera moves: at most 8
        // pixels to the side and 5 to 60 pixels above it.
        foreach (var focus in (Vector2[])[new(0, 0), new(-30, 20)])
        {
            Board.LookAt(focus);
            var structure = Camera.Main!.WorldToScreen(Assert.Single(Markers).Transform.Position);
            Assert.InRange(card.Transform.Position.X - structure.X, -8, 8);
            Assert.InRange(card.Transform.Position.Y - structure.Y, 5, 60);
        }
    }

    [Fact]
    public void A_click_on_a_pin_means_the_structure_below_it_and_not_the_one_behind()
    {
        Board.SelectRoad("Footpath");
        Board.BuildRoad(new(-30, -4), new(30, -4));
        Board.SelectTool(BuildToolType.None);
        Place("Bench", 0);
        Board.LookAt(Vector2.Zero);
        Board.Host.Run(40);
        var pixel = Pin();
        // A pin floats above its structure, so the ray through its pixel meets the ground further
        // back. The villa is put on that very spot to tempt the click.
        Assert.True(TouchUtils.RayCastScreenToGroundPosition(pixel, Camera.Main!, out var behind));
        var villa = Board.Put("Villa", behind.X, behind.Z);
        var bench = Reader.GetOldestPlacedNotOwnedStructureId();

        Click(pixel);
        Assert.Equal(bench, Reader.GetCurrentHighlightedStructureId());

        Board.SelectBulldozer("Roads");
        Board.Host.Run(3);
        // The pin's pixel is computed again for each click, because selecting a structure moves
        // the camera. With the road bulldozer the click must leave the footpath alone.
        Click(Pin());
        Assert.Single(Board.Segments);

        Board.SelectBulldozer("Structures");
        Board.Host.Run(3);
        Click(Pin());
        // The structure bulldozer takes the bench to which the pin belongs, so only the villa
        // behind it remains.
        Assert.Equal(villa, Assert.Single(Reader.GetAllStructuresData()).Id);
    }

    [Fact]
    public void Clearing_at_a_pin_takes_neither_the_tree_above_the_structure_nor_the_path_beside_it()
    {
        Board.SelectRoad("Footpath");
        Board.BuildRoad(new(-30, -4), new(30, -4));
        Board.Paint("Trees", new Vector2(0, 2));
        Board.SelectTool(BuildToolType.None);
        Place("Bench", 0);
        Board.LookAt(Vector2.Zero);
        Board.Host.Run(40);
        // Counted after the bench was placed, since a placement can itself clear props from its
        // plot.
        var trees = BoardBrushing.Props.Count;
        Board.SelectBulldozer("Everything");
        Board.Host.Run(3);

        Click(Pin());

        Assert.Empty(Reader.GetAllStructuresData());
        Assert.Equal((1, trees), (Board.Segments.Count, BoardBrushing.Props.Count));
    }

    [Fact]
    public void Loading_gives_the_copies_to_the_newest_and_keeps_all_others_unpaid()
    {
        Own("Villa", 6);
        PlaceRow("Villa", 6);
        Board.Put("Villa", 100, 100, layer: PlacementSource.MapSpace);
        // Own sets the total and does not add to it: six villas stand on the board, but only two
        // copies are left to cover them.
        Own("Villa", 2);
        SetLimit(3);

        ReenterArea();

        Assert.Equal([0, 1, 2, 3, 4, 5], Reader.GetUserStructurePlacementOrder().Select(static id => id.Index));
        // Copies go to the newest, villas 4 and 5. The other four stay although the limit is 3,
        // because loading must not delete what a player has built.
        Assert.Equal([0, 1, 2, 3], NotOwned);
        Assert.Equal(0, CountAtHand("Villa"));
        // Six villas of the player and the one of the map, which takes no copy and is missing from
        // the player's order.
        Assert.Equal(7, Meshes().Count);
        Assert.True(Board.HasFlag(new(100, 100), AreaFlags.Structure));
        Assert.True(Board.HasFlag(new(-200, 0), AreaFlags.Structure));

        // Beyond the limit, another unpaid structure would otherwise replace one of the loaded ones.
        Place("Villa", 100);
        Assert.Equal([0, 1, 2, 3], NotOwned);
        Assert.True(Board.Ui.IsVisible("PlacementWarning/Reason"));

        // An owned kiosk is still accepted beyond the limit, as it adds nothing to the unpaid
        // structures.
        Own("Kiosk", 1);
        Place("Kiosk", 100);
        Assert.Equal(0, CountAtHand("Kiosk"));
        Assert.Equal([0, 1, 2, 3], NotOwned);
    }

    /// <summary>
    /// In both cases villa 0 is owned and villa 1 is unpaid before loading. With one copy left
    /// there is still one unpaid villa, so nothing is reported. With none left there are two, and a
    /// toast tells the player.
    /// </summary>
    [Theory]
    [InlineData(1, false)] // the newer villa gets the older one's copy
    [InlineData(0, true)]
    public void Loading_reports_only_copies_that_are_gone(int copiesLeft, bool isReported)
    {
        Own("Villa", 1);
        PlaceRow("Villa", 2);
        Own("Villa", copiesLeft);

        ReenterArea();
        Board.Host.Run(30);

        Assert.Equal(isReported, Board.Ui.IsVisible("GenericToast/Content/Card"));
    }

    [Fact]
    public void Buildings_of_a_missing_kind_are_left_out_of_the_town_until_the_kind_returns()
    {
        Own("Villa", 2);
        PlaceRow("Villa", 2);
        var content = Balancing.GetAll<AbstractResource>().ToList();
        // The mill borrows the cost and config of the villa, so that it can be built without
        // content of its own. Its new id is what the content lacks later.
        var mill = new StructureResource { Id = ResourceId.Generate(), Name = "Mill", Category = "Structure", Cost = BoardBrushing.Kind("Villa").Get().Cost };
        var configs = (ConfigDataReader)TestBoard.Reader<IConfigDataReader>();
        configs.RegisterConfig(configs.GetStructureConfig(BoardBrushing.Kind("Villa"))!, mill.Id.Guid);
        Load([.. content, mill]);
        foreach (var type in new[] { StructureType.PurchasedStructure, StructureType.NotOwnedStructure })
            Service.CreateStructure(
                ResourceRef<StructureResource>.Of(mill.Id.Guid), new Vector3(100, 0, 40 * (int)type), Quaternion.Identity, type, PlacementSource.UserSpace);

        // The mills are still on the board when their kind disappears. The reload then has to skip
        // them without touching the two villas.
        Load(content);
        ReenterArea();
        Board.Host.Run(30);

        Assert.Equal((2, 2, 0), (Reader.GetAllStructuresData().Count, Reader.GetOwnedStructuresPlacedByUser().Count, NotOwned.Count()));
        Assert.False(Board.HasFlag(new(100, 0), AreaFlags.Structure));
        Assert.True(Board.Ui.IsVisible("GenericToast/Content/Card"));
        Assert.Contains(Board.Host.Log.Lines, line => line.Text.Contains($"no structure {mill.Id.Guid}"));

        Load([.. content, mill]);
        ReenterArea();

        // The re-entry saves while the mills are absent, so their return shows that the save kept
        // them. Both come back unpaid, even the one created as purchased, because the inventory
        // holds no mill.
        Assert.Equal((4, 2), (Reader.GetAllStructuresData().Count, NotOwned.Count()));

        static void Load(List<AbstractResource> resources) => Balancing.Init(LoggerProvider.Get<OwnershipTests>(), resources);
    }

    [Fact]
    public void Nothing_is_imported_or_deleted_without_a_loaded_inventory()
    {
        PlaceRow("Villa", 2);
        SetLimit(0);
        var reader = TestBoard.Reader<IInventoryDataReader>();
        // There is no public way to unload the inventory, so the data is taken from the reader's
        // private field. Single makes this fail as soon as the reader has a second one.
        var inventory = reader.GetType().GetFields(BindingFlags.Instance | BindingFlags.NonPublic).Single().GetValue(reader);
        ((InventoryData)inventory!).IsLoaded = false;

        // With a limit of 0 and an inventory that looks empty, an import could drop both villas.
        // It has to throw before it changes anything.
        Assert.Throws<InvalidOperationException>(((StructureService)Service).ImportAllStructures);

        Assert.Equal(2, Reader.GetAllStructuresData().Count);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Leaving_and_coming_back_neither_loses_nor_doubles_copies(bool returnsCopiesFirst)
    {
        Own("Villa", 3);
        PlaceRow("Villa", 2);

        // Returning the copies by hand before the area is left must not make the unloading return
        // them again. Either way 3 copies minus 2 placed villas leave 1.
        if (returnsCopiesFirst) Service.ReturnPlacedBuildingsToInventory();
        ReenterArea();

        Assert.Equal((1, 2), (CountAtHand("Villa"), Reader.GetOwnedStructuresPlacedByUser().Count));
    }

    [Fact]
    public void A_restart_in_the_middle_of_a_move_keeps_the_structure_in_its_old_place()
    {
        PlaceRow("Cottage", 2);
        Service.TryPickupStructure(Reader.GetUserStructurePlacementOrder()[0]);
        Service.MoveBeingPlacedStructure(new Vector3(100, 0, 100));

        Board.Reload();

        // The move was never finished, so the first cottage is back at X -200 and not at 100. The
        // inventory still counts two cottages as taken, neither one nor three.
        Assert.Equal([-200f, -160f], Reader.GetOwnedStructuresPlacedByUser().Select(static structure => structure.Position.X).Order());
        Assert.Equal(-2, TestBoard.Reader<IInventoryDataReader>().GetLocalDelta(Goods.Cottage));
    }

    [Fact]
    public void Closing_the_window_returns_the_copies()
    {
        PlaceRow("Cottage", 2);
        var inventory = TestBoard.Reader<IInventoryDataReader>();

        Board.Host.Host.Quit();

        // Placed cottages are held as local changes of the inventory, so an empty list means that
        // both copies went back on quitting.
        Assert.Empty(inventory.GetAllLocallyModifiedItems());
    }

    [Fact]
    public void The_camera_centres_a_tapped_structure_even_with_slow_frames()
    {
        PlaceRow("Cottage", 1);
        var cottage = new Vector2(-200, 0);
        Board.LookAt(cottage + new Vector2(25, 0));

        Board.MoveTo(cottage);
        Board.Host.Input.Hold(MouseButton.Left);
        Board.Host.Run();
        Board.Host.Input.Release(MouseButton.Left);
        // Twenty frames of 0.1 seconds give the camera two seconds in large steps, in which it
        // must neither overshoot nor stop short.
        Board.Host.Run(20, seconds: 0.1f);

        var camera = Camera.Main!.Transform;
        // The product with the camera's right axis measures only the sideways offset, which starts
        // at about 25 and has to end within 1. The distance along the view does not matter.
        Assert.InRange(Vector3.Dot(cottage.ToHorizontalVec3() - camera.Position, camera.Right), -1f, 1f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Closing_the_card_gives_the_view_back_unless_the_player_has_moved_it(bool moves)
    {
        PlaceRow("Cottage", 2);
        Board.LookAt(new(-170, -10));
        Board.Host.Run(60);
        var camera = Camera.Main!.Transform;
        // Taken before the first card opens. Tapping a second cottage must not replace it, or the
        // camera would return to the view of the first one.
        var before = camera.Position;

        Click(new(-200, 0));
        Assert.True(Vector3.Distance(before, camera.Position) > 20);
        Click(new(-160, 0));
        if (moves) Board.Host.Input.Scroll(1);
        Board.Host.Run(60);
        // This point is bare ground beside the cottages, so the click closes the card and selects
        // nothing new.
        Click(new(-170, -16));

        Assert.False(Board.Ui.IsVisible("EditStructure/Card"));
        Assert.Equal(moves, Vector3.Distance(before, camera.Position) > 1);

        // Hides the Click of the class and takes a position on the ground, not a pixel.
        void Click(Vector2 ground)
        {
            Board.MoveTo(ground);
            Board.Host.Input.Hold(MouseButton.Left);
            Board.Host.Run(3);
            Board.Host.Input.Release(MouseButton.Left);
            Board.Host.Run(60);
        }
    }

    [Fact]
    public void An_open_card_does_not_swallow_the_next_press()
    {
        PlaceRow("Cottage", 2);
        Tap(new(-160, 0));
        Tap(new(-200, 0));
        var selected = Reader.GetStructure(Reader.GetCurrentHighlightedStructureId()!.Value);
        Assert.Equal(-200, selected.Position.X);
        Assert.True(Board.Ui.IsVisible("EditStructure/Card"));

        // The press is on the structure whose card is open and is held for 30 frames. It must
        // become a move of that structure and close the card.
        Board.Press(new(-200, 0));
        Board.Host.Run(30);

        Assert.Equal(selected.Id, Reader.MovingStructureId);
        Assert.False(Board.Ui.IsVisible("EditStructure/Card"));
    }

    [Fact]
    public void The_card_of_a_tapped_structure_removes_it_or_closes_with_it()
    {
        PlaceRow("Cottage", 2);
        var before = CountAtHand("Cottage");

        Tap(new(-200, 0));
        // The cottages are owned, so there is nothing to buy, and removing one gives its copy
        // back.
        Assert.False(Board.Ui.IsVisible("EditStructure/Card/Buttons/Buy"));
        Board.Ui.Press("EditStructure/Card/Buttons/Remove");
        Board.Host.Run(20);
        Assert.Equal(before + 1, CountAtHand("Cottage"));
        Assert.False(Board.Ui.IsVisible("EditStructure/Card"));
        Board.Host.Run(40); // until the camera has returned

        Tap(new(-160, 0));
        Assert.True(Board.Ui.IsVisible("EditStructure/Card"));
        // The structures vanish without any input on the card, so the card has to notice by itself
        // that its structure is gone.
        Service.DestroyAllStructures();
        Board.Host.Run(20);
        Assert.False(Board.Ui.IsVisible("EditStructure/Card"));
    }

    [Fact]
    public void The_card_lies_above_the_open_shelf_and_at_the_bottom_without_one()
    {
        PlaceRow("Cottage", 1);
        var bottoms = new List<float>();
        foreach (var tool in (BuildToolType[])[BuildToolType.Structures, BuildToolType.None])
        {
            Board.SelectTool(tool);
            Board.Host.Run(40);
            Service.SetCurrentHighlightedStructureId(Reader.GetUserStructurePlacementOrder()[0]);
            Board.Host.Run(40);
            Assert.True(Board.Ui.IsVisible("EditStructure/Card"));
            bottoms.Add(((RectTransform)Find.Named("EditStructure")!.FindChild("Card")!.Transform).AnchoredPosition.Y);
        }

        // With the shelf open the card sits 248 units higher than without it.
        Assert.Equal([288, 40], bottoms);
    }

    [Fact]
    public void A_click_on_the_shelf_closes_the_card_which_its_hint_would_cover()
    {
        PlaceRow("Cottage", 1);
        Board.SelectTool(BuildToolType.Structures);
        Board.Host.Run(40);
        Tap(new(-200, 0));
        Assert.True(Board.Ui.IsVisible("EditStructure/Card"));

        // A press and release on a tile without any movement is a click and not a drag, and it is
        // enough to close the card.
        Board.Host.Input.Pointer = ScreenGestures.Centre(MenuPlayer.Tiles[0].Owner);
        Board.Host.Input.Hold(MouseButton.Left);
        Board.Host.Run(3);
        Board.Host.Input.Release(MouseButton.Left);
        Board.Host.Run(40);

        Assert.False(Board.Ui.IsVisible("EditStructure/Card"));
    }

    [Fact]
    public void The_card_uses_a_freed_copy_before_it_buys_and_keeps_its_button_when_the_exchange_is_declined()
    {
        Own("Villa", 1);
        PlaceRow("Villa", 3);
        // Villa 0 held the only copy. Villas 1 and 2 are unpaid, and now one copy is at hand.
        Service.DestroyStructure(Reader.GetUserStructurePlacementOrder()[0]);
        Board.Host.Await(Board.Service<IInventoryService>().ChangeQuantity(0, Goods.Coins));
        // Counted after the setup, so that the comparison at the end covers just the two presses
        // of the button.
        var requests = Board.Game.Requests.Count;

        Tap(new(-160, 0));
        Assert.True(Board.Ui.IsVisible("EditStructure/Card/Header/Cost"));
        Board.Ui.Press("EditStructure/Card/Buttons/Buy");
        // The freed copy goes to villa 1 at X -160, the tapped one, and villa 2 stays unpaid. The
        // cost stays visible so that the header does not change under the pointer.
        Assert.Equal([2], NotOwned);
        Assert.False(Board.Ui.IsVisible("EditStructure/Card/Buttons/Buy"));
        Assert.True(Board.Ui.IsVisible("EditStructure/Card/Header/Cost"));

        // The second half of a double-click hits the card where the button was.
        Board.Host.Input.Hold(MouseButton.Left);
        Board.Host.Run(2);
        Board.Host.Input.Release(MouseButton.Left);
        Board.Host.Run(40);
        Assert.True(Board.Ui.IsVisible("EditStructure/Card"));

        Tap(new(-120, 0));   // closes the card
        Tap(new(-120, 0));
        Board.Ui.Press("EditStructure/Card/Buttons/Buy");
        Board.Host.Run(40);
        Board.Ui.Press("NotEnoughSC/Card/Close");
        Board.Host.Run(40);
        Assert.True(Board.Ui.IsVisible("EditStructure/Card/Buttons/Buy"));
        // Neither the use of the freed copy nor the declined exchange may have sent anything to
        // the server.
        Assert.Equal(requests, Board.Game.Requests.Count);
    }

    /// <summary>
    /// Gives the screen position of the pin on the only marker. It fails if there is no marker or
    /// more than one, and the result is stale once the camera moves.
    /// </summary>
    private static Vector2 Pin()
    {
        var at = Camera.Main!.WorldToScreen(Assert.Single(Markers).Owner.FindChild("Pin")!.Transform.Position);
        return new Vector2(at.X, at.Y);
    }

    /// <summary>
    /// Takes a screen pixel. The pointer rests there for one frame before the press, and the 40
    /// frames afterwards let the camera and the card settle.
    /// </summary>
    private void Click(Vector2 pixel)
    {
        Board.Host.Input.Pointer = pixel;
        Board.Host.Run();
        Board.Host.Input.Hold(MouseButton.Left);
        Board.Host.Run();
        Board.Release();
        Board.Host.Run(40);
    }

    /// <summary>
    /// The area is rebuilt from what was saved, so changes that were not persisted first would be
    /// lost in the reload.
    /// </summary>
    private void ReenterArea()
    {
        Board.Service<IChallengeSaveGameService>().PersistCurrentChallengeData();
        Board.ReloadArea();
    }
}
