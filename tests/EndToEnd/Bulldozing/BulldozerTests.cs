using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Input;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.Bulldozing.Services;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.System.ServiceWrappers;
using Korvex.Vantor.Utilities;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.EndToEnd.Bulldozing;

public sealed class BulldozerTests : IDisposable
{
    private readonly TestBoard _board = new();

    public BulldozerTests() => GlobalRandom.SetSeed(1);

    private static StructureId[] Standing => [.. TestBoard.Reader<IStructuresDataReader>().GetAllStructuresData().Select(static s => s.Id)];

    public void Dispose()
    {
        var errors = _board.Errors.ToArray();
        _board.Dispose();
        Assert.True(errors.Length == 0, string.Join('\n', errors));
    }

    [Fact]
    public void A_tap_of_the_building_bulldozer_returns_the_players_building_and_spares_map_buildings_and_roads()
    {
        _board.WithDefaultRoadTuning().WithDefaultStructureTuning().BuildRoad(new(-30, -30), new(30, -30));
        var fixedBuilding = _board.Put("Kiosk", 30, 0, layer: PlacementSource.MapSpace);
        _board.Put("Kiosk", 0, 0);
        var inventory = TestBoard.Reader<IInventoryDataReader>();
        var kiosk = ResourceRef<ItemResource>.Of(BoardBrushing.Kind("Kiosk").Guid);
        var count = inventory.GetLocalItemCount(kiosk);
        Select("Structures");

        foreach (var position in (Vector2[])[new(0, 0), new(30, 0), new(0, -30)]) Tap(position);

        Assert.Equal([fixedBuilding], Standing);
        Assert.Single(_board.Segments);
        Assert.Equal(count + 1, inventory.GetLocalItemCount(kiosk));
    }

    [Fact]
    public void Road_and_nature_bulldozers_take_one_item_of_their_kind_per_tap()
    {
        _board.BuildRoad(new(-30, 0), new(30, 0));
        _board.Put("Kiosk", 0, 8);
        _board.Paint("Trees", new Vector2(0, -40));
        var props = BoardBrushing.Props.Count;

        Select("Nature");
        Tap(new Vector2(-20, 0));
        Tap(BoardBrushing.Props.First().Position.ToXz());
        Assert.Equal(props - 1, BoardBrushing.Props.Count);

        Select("Roads");
        Tap(new Vector2(0, 5.5f));
        Assert.Single(_board.Segments);
        Tap(new Vector2(0, 4.5f));
        Assert.Empty(_board.Segments);
        Assert.Single(Standing);
    }

    [Fact]
    public void A_plant_is_found_through_the_air_beside_a_roof_but_not_through_the_roof()
    {
        var house = _board.Put("Cottage", 0, 0);
        _board.Paint("Trees", new Vector2(13, 0));
        var tree = BoardBrushing.Props.First().Position;

        Assert.Equal((house, true), (PlotOnTheWayFrom(14.4f), IsPlantFoundFrom(14.4f)));
        Assert.Equal((house, false), (PlotOnTheWayFrom(5), IsPlantFoundFrom(5)));

        StructureId PlotOnTheWayFrom(float height) =>
            TestBoard.Reader<IStructuresDataReader>().RayCast(new Vector3(0, height, tree.Z), tree)[0].HitStructure;
        bool IsPlantFoundFrom(float height) =>
            TestBoard.Reader<NatureBrushDataReader>().TryFindNatureProp(new Vector3(0, height, tree.Z), tree, out _);
    }

    [Fact]
    public void The_outer_part_of_a_crown_belongs_to_its_tree()
    {
        PlantTree(Vector2.Zero);
        var reader = TestBoard.Reader<NatureBrushDataReader>();
        var tree = BoardBrushing.Props.Single().Position;

        Assert.True(IsFoundBeside(1.8f));
        Assert.False(IsFoundBeside(5));

        _board.Put("TownHouse", 0, 15);
        Assert.True(IsFoundBeside(1.8f), "in front of a house");

        bool IsFoundBeside(float distance)
        {
            var aside = tree + new Vector3(distance, 0, 0);
            return Enumerable.Range(1, 8).Any(height => reader.TryFindNatureProp(
                aside + new Vector3(0, height, -20), aside + new Vector3(0, height, 20), out _));
        }
    }

    [Fact]
    public void A_click_spares_what_the_clicked_thing_hides()
    {
        _board.BuildRoad(new(-30, 15), new(30, 15));
        _board.Put("Cottage", 0, 0);
        PlantTree(new Vector2(0, -10));
        Select("Everything");
        var crown = BoardBrushing.Props.Single().Position + new Vector3(0, 5, 0);
        var ground = new Vector3(crown.X, 0, 12);

        Assert.Equal((1, 1, 0), Click());
        Assert.Equal((0, 1, 0), Click());
        Assert.Equal((0, 0, 0), Click());
        Assert.False(_board.Service<IBulldozingService>().TryBulldoze(crown, ground));

        (int Houses, int Roads, int Plants) Click()
        {
            Assert.True(_board.Service<IBulldozingService>().TryBulldoze(crown + (crown - ground), ground));
            return (Standing.Length, _board.Segments.Count, BoardBrushing.Props.Count);
        }
    }

    [Fact]
    public void A_click_just_beside_a_lamp_spares_the_road_behind_it()
    {
        _board.BuildRoad(new(-30, 8), new(30, 8));
        _board.Put("StreetLamp", 0, 0);
        Select("Everything");

        Assert.True(_board.Service<IBulldozingService>().TryBulldoze(new Vector3(0.5f, 5, -8), new Vector3(0.5f, 0, 8)));

        Assert.Equal((0, 1), (Standing.Length, _board.Segments.Count));
    }

    [Fact]
    public void A_click_on_the_lawn_between_a_house_and_its_road_takes_both()
    {
        _board.Put("Cottage", 0, 0);
        _board.BuildRoad(new(-30, 9), new(30, 9));
        Select("Everything");

        Tap(new Vector2(0, 5.5f));

        Assert.Equal((0, 0), (Standing.Length, _board.Segments.Count));
    }

    [Fact]
    public void A_click_that_clears_nothing_does_not_use_up_the_next()
    {
        Select("Everything");
        _board.Press(Vector2.Zero);
        _board.Release();
        _board.Put("Kiosk", 0, 0);

        _board.Press(Vector2.Zero);
        _board.Release();

        Assert.Empty(Standing);
    }

    [Fact]
    public void A_stroke_shows_the_disc_removes_nothing_at_its_first_move_and_then_clears_its_radius()
    {
        _board.WithDefaultStructureTuning();
        _board.BuildRoad(new(-30, -18), new(30, -18));
        _board.BuildRoad(new(-30, 23), new(30, 23));
        _board.Put("Kiosk", 17.5f, 0);
        var outOfReach = _board.Put("Kiosk", -18.5f, 0);
        _board.Paint("Flowers", Vector2.Zero);
        _board.Host.Load<SceneObject>("BrushOverlay_Bulldozer");
        var props = BoardBrushing.Props.Count;
        Select("Everything");

        _board.Press(Vector2.Zero);
        _board.Host.Run(50);
        var moves = 0;
        while (BoardBrushing.VisibleDisc() is null && moves < 20) _board.MoveTo(new Vector2(0, ++moves % 2));
        Assert.InRange(moves, 6, 8);
        Assert.Equal((2, 2, props), (Standing.Length, _board.Segments.Count, BoardBrushing.Props.Count));

        _board.MoveTo(new Vector2(0, -0.8f));
        Assert.Equal([outOfReach], Standing);
        Assert.Equal((1, 0), (_board.Segments.Count, BoardBrushing.Props.Count));

        _board.Release();
        Assert.Null(BoardBrushing.VisibleDisc());
    }

    [Fact]
    public void Without_a_bulldozer_the_camera_gets_the_drag()
    {
        _board.WithDefaultStructureTuning().Put("Kiosk", 0, 0);
        Select("Everything");
        _board.SelectTool(BuildToolType.Brushes);
        _board.SelectTool(BuildToolType.Bulldozing);
        _board.LookAt(Vector2.Zero);
        var before = Camera.Main!.Transform.Position;

        _board.Drag(Vector2.Zero, new(30, 0));

        Assert.True(Vector3.Distance(before, Camera.Main.Transform.Position) > 5);
        Assert.Single(Standing);
    }

    [Fact]
    public void A_config_that_arrives_after_another_choice_is_ignored()
    {
        _board.Put("Kiosk", 0, 0);
        _board.Host.Host.Scenes.LoadDelay = 5;
        _board.SelectBulldozer("Structures");
        _board.Host.Host.Scenes.LoadDelay = 0;
        Select("Roads");
        _board.Host.Run(10);

        Tap(Vector2.Zero);

        Assert.Single(Standing);
    }

    [Fact]
    public void Clearing_everything_leaves_only_what_the_map_brought()
    {
        _board.InLayer(PlacementSource.MapSpace, () => _board.Paint("Trees", new Vector2(0, 40)));
        var mapProps = BoardBrushing.Props.ToArray();
        _board.BuildRoad(new(-30, 0), new(30, 0));
        _board.Put("Kiosk", 0, 8);
        _board.Paint("Trees", new Vector2(0, -40));

        _board.Service<IBulldozingService>().BulldozeEverything();

        Assert.NotEmpty(mapProps);
        Assert.Equal(mapProps, BoardBrushing.Props);
        Assert.Empty(Standing);
        Assert.Empty(_board.Segments);
    }

    [Fact]
    public void Each_cheat_clears_its_own_kind_in_the_area_that_was_loaded_last()
    {
        _board.ReloadArea();
        _board.BuildRoad(new(-30, 0), new(30, 0));
        _board.Put("Kiosk", 0, 8);
        _board.Paint("Trees", new Vector2(0, -40));

        Assert.Equal((false, true, true), Run("BulldozeAllStructures"));
        Assert.Equal((false, false, true), Run("BulldozeAllRoads"));
        Assert.Equal((false, false, false), Run("BulldozeAllNature"));

        (bool HasStructures, bool HasRoads, bool HasProps) Run(string command)
        {
            GlobalServices.Require<IDevConsoleService>().ExecuteCheat(command, static _ => { });
            _board.Host.Run(2);
            return (Standing.Length > 0, _board.Segments.Count > 0, BoardBrushing.Props.Count > 0);
        }
    }

    [Fact]
    public void A_fast_sweep_clears_what_lies_between_two_frames()
    {
        _board.Put("Kiosk", 0, 0);
        Select("Structures");

        _board.Press(new Vector2(-30, 0));
        _board.Scrub(new Vector2(-30, 0), 30);
        _board.MoveTo(new Vector2(30, 0));
        _board.Release();

        Assert.Empty(Standing);
    }

    /// <summary>A stroke, a second tap or a tap beside the pointer would clear more: the kiosks stand wall to wall.</summary>
    [Fact]
    public void Clumsy_clicks_clear_one_building_or_none()
    {
        var input = _board.Host.Input;
        _board.Host.Host.Services.Device.DotsPerInch = 96;
        for (var i = 0; i < 45; i++) _board.Put("Kiosk", i % 15 * 4 - 28, i / 15 * 4 - 4);
        _board.LookAt(Vector2.Zero);
        Select("Everything");
        _board.Host.Run(30);
        var column = -24;
        List<string> wrong = [];

        Check("trembling", 1, () =>
        {
            Hold();
            for (var i = 0; i < 20; i++) Move(i % 2 == 0 ? 3 : -3);
            Release();
        });
        Check("twice", 1, () =>
        {
            Click();
            Click();
        });
        Check("while the camera zooms", 1, () =>
        {
            input.Scroll(-1);
            _board.Host.Run(2);
            Click();
        });
        Check("with the right button pressed meanwhile", 1, () =>
        {
            Hold();
            Hold(MouseButton.Right);
            Release();
            Release(MouseButton.Right);
        });
        Check("while the camera turns", 0, () =>
        {
            Hold(MouseButton.Right);
            Click();
            Release(MouseButton.Right);
        });
        Check("with the focus lost meanwhile", 0, () =>
        {
            Hold();
            input.HasFocus = false;
            Release();
            input.HasFocus = true;
        });
        Check("beside the question whether to clear everything", 0, () =>
        {
            var pointer = input.Pointer;
            _board.Ui.Press("Buttons/ClearAll");
            _board.Host.Run(25);
            input.Pointer = pointer;
            Click();
        });

        Assert.Equal([], wrong);
        Assert.False(_board.Ui.IsVisible("ClearAllQuestion"));

        void Check(string click, int expected, Action make)
        {
            var before = Standing.Length;
            _board.MoveTo(new Vector2(column += 6, 0));
            make();
            _board.Host.Run(25);
            if (before - Standing.Length != expected) wrong.Add($"{click}: {before - Standing.Length} cleared");
        }

        void Click()
        {
            Hold();
            Release();
        }

        void Hold(MouseButton button = MouseButton.Left)
        {
            input.Hold(button);
            _board.Host.Run(2);
        }

        void Release(MouseButton button = MouseButton.Left)
        {
            input.Release(button);
            _board.Host.Run(2);
        }

        void Move(float pixels)
        {
            input.Pointer += new Vector2(pixels, 0);
            _board.Host.Run();
        }
    }

    private void PlantTree(Vector2 ground)
    {
        _board.Paint("Trees", ground);
        while (BoardBrushing.Props.Count > 1) _board.Service<INatureBrushService>().DestroyNatureProp(BoardBrushing.Props.First().Id);
    }

    private void Select(string bulldozer)
    {
        _board.SelectBulldozer(bulldozer);
        _board.Host.Run(3);
    }

    private void Tap(Vector2 ground)
    {
        _board.Press(ground);
        _board.Release();
        _board.Host.Run(25); // all taps are at the middle of the window, where the next would count as the rest of a double click
    }
}
