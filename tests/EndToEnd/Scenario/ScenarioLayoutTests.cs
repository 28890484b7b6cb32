/*
 * Checks that the texts and panels of the scenario fit and leave the board and the build shelf
 * uncovered. Window sizes are set on the device of the running engine, and the host then runs two
 * frames so that the layout has followed before any corners are read. Panels are compared as
 * screen rectangles made from two opposite corners. Texts are judged by Fits, which alters the
 * label it measures.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;
using Korvex.Landscape;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.ChallengeRequirements.Controllers;
using Korvex.Vantor.Core.Confirmation;
using Korvex.Vantor.EndToEnd.BuildMenu;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.Comparers;

namespace Korvex.Vantor.EndToEnd.Scenario;

/// <summary>The shipped content fits the scenario screen.</summary>
public sealed class ScenarioLayoutTests
{
    /// <summary>
    /// The first entry is also the narrow window of the road confirmation test, so a new size
    /// should not be put before it.
    /// </summary>
    private static readonly Vector2[] _windows = [new(1024, 768), new(1152, 800), new(1500, 1000), new(1280, 800), new(1920, 1080), new(2560, 1080)];

    public static TheoryData<string> Challenges => [.. ShippedLands.OfChallenges];

    /// <summary>Run tools/ScenarioMaker after changing a land, its requirements or the card.</summary>
    [Theory]
    [MemberData(nameof(Challenges))]
    public void The_requirements_are_readable_and_leave_the_board_free_in_every_window(string challenge)
    {
        using var game = new PlayedGame();
        // Has to be set before the start, which loads the land of the chosen challenge.
        StartSettings.Challenge = challenge;
        game.Start();
        game.Host.Run(70);
        var card = (RectTransform)Find.First<ChallengeRequirementDioramaController>()!.Owner.FindChild("Card")!.Transform;
        var land = Find.First<LandModel>()!;
        // The vertices of the land's mesh stand for the board. They are taken to world space once
        // and projected again for each window.
        var points = land.GetComponent<MeshRenderer>()!.Mesh!.Positions.Select(land.Transform.Point).ToList();
        var camera = GlobalServices.Require<IViewReferenceContainer>().DioramaCamera!;
        var corners = new Vector3[4];

        foreach (var window in _windows)
        {
            EngineHost.Current.Services.Device.ScreenSize = window;
            game.Host.Run(2);
            card.GetWorldCorners(corners);
            // Corners 0 and 2 lie opposite each other and serve as minimum and maximum. They are
            // compared directly with WorldToScreen, so the card's world corners have to be in
            // screen pixels.
            var covered = Rect.FromMinMax(new Vector2(corners[0].X, corners[0].Y), new Vector2(corners[2].X, corners[2].Y));
            var hidden = points.Select(camera.WorldToScreen).Count(seen => covered.Contains(new Vector2(seen.X, seen.Y)));
            Assert.True(hidden == 0, $"The card covers {hidden} points of the board at {window}.");
        }

        var rows = card.GetComponentsInChildren<DioramaRequirementListItem>();
        Assert.NotEmpty(rows);
        // Comes after the windows have been checked, because Fits changes the font size of the
        // labels and could change the card with it.
        Assert.All(rows.Select(static row => row.GetComponentInChildren<Label>()!), static label => Assert.True(Fits(label), label.Text));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_confirmation_of_a_road_leaves_the_shelf_free_in_a_narrow_window(bool narrowsLater)
    {
        using var board = new TestBoard();
        // In one case the window is narrow before the road tool is chosen, in the other it shrinks
        // only once the confirmation is open. The second covers a panel that has to move after it
        // was placed.
        if (!narrowsLater) EngineHost.Current.Services.Device.ScreenSize = _windows[0];
        board.SelectRoad();
        board.Host.Run(30);

        board.DrawRoad(new(-15, 0), new(15, 0));
        board.Host.Run(2);
        EngineHost.Current.Services.Device.ScreenSize = _windows[0];
        board.Host.Run(2);

        var shelf = MenuPlayer.Controller.Owner.FindChild("Track")!.FindChild("Bar")!;
        Assert.False(ScreenRectOf(Find.First<ConfirmationPanelController>()!.Owner).Overlaps(ScreenRectOf(shelf)));

        static Rect ScreenRectOf(SceneObject target)
        {
            var corners = new Vector3[4];
            ((RectTransform)target.Transform).GetWorldCorners(corners);
            return Rect.FromMinMax(new Vector2(corners[0].X, corners[0].Y), new Vector2(corners[2].X, corners[2].Y));
        }
    }

    [Fact]
    public void Every_tile_name_fits_and_structures_sort_as_their_names_read()
    {
        using var player = new MenuPlayer();
        foreach (var tool in new[] { "Roads", "Nature", "Clear", "Buildings" })
        {
            player.Press($"Tools/{tool}");
            var display = MenuPlayer.Controller.CurrentListDisplay;
            var names = new HashSet<string>();
            for (var i = 0; i < display.RawData.Count; i++)
            {
                // Brings each entry into view in turn, since the tiles are read from the views
                // that exist at that moment.
                display.ScrollTo(i, 0, 0);
                player.Host.Run();
                foreach (var label in MenuPlayer.Views<Label>().Where(static label => label.Name == "Name"))
                {
                    // Add returns false for a name seen before, so a label that stays visible over
                    // several scroll positions is measured once.
                    if (names.Add(label.Text)) Assert.True(Fits(label), $"'{label.Text}' is too long for its tile.");
                }
            }

            // The set holds distinct names, so this also fails if two tiles share one: 12 entries
            // with a repeated name give 11.
            Assert.Equal(display.RawData.Count, names.Count);
        }

        var shown = MenuPlayer.Entries.Select(static entry => entry.Get()).Order(new StructureResourceNameComparer())
            .Select(static structure => structure!.GetLocalizedStructureName()).ToList();
        // The comparer sorts the structures themselves, so its order is checked against a plain
        // sort of the names the player reads, ignoring case.
        Assert.Equal(shown.Order(StringComparer.OrdinalIgnoreCase), shown);
    }

    /// <summary>
    /// Measures at the smallest size that automatic sizing may choose, so a label fails only if
    /// shrinking can't help it. The label keeps that size and no longer sizes itself, so layout
    /// checks belong before this call.
    /// </summary>
    private static bool Fits(Label label)
    {
        label.AutoSizes = false;
        label.FontSize = label.MinFontSize;
        return label.PreferredWidth <= ((RectTransform)label.Transform).Size.X;
    }
}
