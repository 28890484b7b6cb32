/*
 * Checks how the requirement panels of a scenario follow the structures that are placed and
 * destroyed. The constructor starts the Valley challenge with replaced requirements and enters the
 * build view; tests then place structures through the structure service and read the rows back as
 * text. Build view and diorama view have their own rows, picked by the type argument of CardRows.
 * Row completion is delayed, so the tests count time in frames, and steps that change the view or
 * restart the game must settle before the rows are read.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Animation;
using Korvex.Engine.Ui;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Quendel.UI.UiSystem.UiElements;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.BuildTools.Services;
using Korvex.Vantor.Core.ChallengeRequirements.Controllers;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Global.Filtering.Services;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.UI;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Persistence.DataAccess;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.ChallengeRequirement;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.EndToEnd.Requirements;

/// <summary>The challenge asks for 10 structures in total, 2 cottages and 1 villa.</summary>
public sealed class RequirementPanelTests : IDisposable
{
    private static readonly ResourceRef<StructureResource> _cottage = new(Goods.Cottage.Guid);
    private static readonly ResourceRef<StructureResource> _villa = new(Goods.Villa.Guid);

    private readonly PlayedGame _game = new();
    /// <summary>
    /// Counts placements over the whole test, also across destruction, so that no position is used
    /// twice.
    /// </summary>
    private int _placed;

    public RequirementPanelTests()
    {
        // Must be set before Start, which loads the scenario chosen here.
        StartSettings.Challenge = "Valley";
        Start();
        _game.Ui.Press("Content/Build");
        Settle();
    }

    private string TopBar => _game.Ui.TextOf("Challenge/Progress/Count");

    /// <summary>
    /// Looked up at each use, so that after a restart the calls go to the service of the running
    /// game.
    /// </summary>
    private IStructureService Structures => _game.Require<IStructureService>();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_panels_follow_the_building_and_met_rows_complete_one_after_the_other()
    {
        var first = Place(_cottage);
        // A brushed structure counts neither for the total nor for its row: two cottages stand,
        // but the panels show 1.
        Place(_cottage, StructureType.BrushedStructure);
        _game.Host.Run();
        Assert.Equal("1/10", TopBar);
        Assert.Equal(["Cottage 1/2", "Villa 0/1", "Required Buildings 1/10"], Rows<FilterRequirementListItem>());

        var second = Place(_cottage);
        // The top bar counts at once, while a row that is about to be met holds its old text.
        // After 0.2 s the cottage row still shows 1/2; at 0.3 s it is done.
        Wait(0.2f);
        Assert.Equal(("2/10", "Cottage 1/2"), (TopBar, Rows<FilterRequirementListItem>()[0]));
        Wait(0.1f);
        Assert.Equal(["Cottage 2/2 done", "Villa 0/1", "Required Buildings 2/10"], Rows<FilterRequirementListItem>());
        Assert.Equal("1 of 3", _game.Ui.TextOf("Requirements/Header/Summary"));

        Structures.DestroyStructure(first);
        Structures.DestroyStructure(second);
        // Losing structures has no delay: one Run is enough for the finished row to fall back to
        // 0/2.
        _game.Host.Run();
        Assert.Equal(("0/10", "Cottage 0/2"), (TopBar, Rows<FilterRequirementListItem>()[0]));

        Place(_cottage);
        Place(_cottage);
        Place(_villa);
        // Both rows are met in the same moment but complete in turn: at 0.35 s only the cottages
        // are done, and at 0.65 s the villa follows.
        Wait(0.35f);
        Assert.Equal(["Cottage 2/2 done", "Villa 0/1"], Rows<FilterRequirementListItem>()[..2]);
        Wait(0.3f);
        Assert.Equal(["Cottage 2/2 done", "Villa 1/1 done", "Required Buildings 3/10"], Rows<FilterRequirementListItem>());
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void A_row_does_not_complete_when_its_structure_is_removed_during_the_delay()
    {
        var villa = Place(_villa);
        Wait(0.1f);

        // Removed 0.1 s after placing, while the completion is still pending. The later wait is
        // long enough for a completion that was not cancelled to show.
        Structures.DestroyStructure(villa);
        Wait(0.5f);

        Assert.Equal("Villa 0/1", Rows<FilterRequirementListItem>()[1]);
    }

    [Fact]
    public void The_diorama_panel_catches_up_when_the_view_is_entered_and_after_a_restart()
    {
        // The diorama panel lists the total first, unlike the build panel. Rows stop at their
        // target, so 11 structures give 10/10 here, whereas the top bar shows 11/10.
        string[] allMet = ["Required Buildings 10/10 done", "Cottage 2/2 done", "Villa 1/1 done"];
        for (var i = 0; i < 10; i++) Place(_cottage);
        Place(_villa);

        _game.Ui.Press("Content/View");
        Settle();
        Assert.Equal(allMet, Rows<DioramaRequirementListItem>());
        Assert.Equal(("11/10", true), (TopBar, _game.Ui.IsVisible("Info/Card/Header/Completed")));

        // The structures must be saved before the restart, since the second start rebuilds the
        // scene from the save. The local Start is needed again because the restart also loads the
        // authored requirements again.
        _game.Require<IChallengeSaveGameService>().PersistCurrentChallengeData();
        _game.Restart();
        Start();
        Settle();
        Assert.Equal(allMet, Rows<DioramaRequirementListItem>());
        Assert.Equal(("11/10", true), (TopBar, _game.Ui.IsVisible("Info/Card/Header/Completed")));

        _game.Ui.Press("Content/Build");
        Settle();
        Structures.DestroyAllStructures();
        _game.Ui.Press("Content/View");
        Settle();
        Assert.True(_game.Ui.IsVisible("Info/Card/Header/InProgress"));
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void A_row_opens_the_build_menu_and_filters_it_until_the_filter_is_cleared()
    {
        var filter = DataReaders.Cache.Require<FilteringDataReader>();
        var rows = CardRows<FilterRequirementListItem>();
        var toggles = rows.Select(static row => row.GetComponent<Toggle>()!).ToList();
        // The rows are given names of their own so that a press can address a single one by path.
        rows[0].Name = "CottageRow";
        rows[1].Name = "VillaRow";

        _game.Ui.Press("CottageRow");
        Assert.Equal([_cottage], filter.GetFilteredStructures());
        Settle();
        Assert.True(_game.Ui.IsVisible("Track/Bar"));
        _game.Ui.Press("VillaRow");
        // Meets the villa requirement while its filter is active; completing the row must neither
        // clear the filter nor switch its toggle off.
        Place(_villa);
        Wait(0.5f);
        Assert.Equal([_villa], filter.GetFilteredStructures());
        Assert.Equal([false, true, false], toggles.Select(static toggle => toggle.IsOn));

        // Pressing the row that is already on clears the filter.
        _game.Ui.Press("VillaRow");
        Assert.False(filter.IsCustomStructureFilterActive());

        _game.Ui.Press("CottageRow");
        // Recomputing the regular filter replaces the custom one, so the toggles have to go out
        // along with it and the villa is offered again.
        _game.Require<IFilteringService>().UpdateFilteredStructures();
        Assert.DoesNotContain(toggles, static toggle => toggle.IsOn);
        Assert.Contains(_villa, filter.GetFilteredStructures());
    }

    [Fact]
    public void Leaving_the_build_view_puts_the_tool_away()
    {
        _game.Require<IBuildToolsService>().SetActiveBuildTool(BuildToolType.RoadNetwork);

        _game.Ui.Press("Content/View");

        Assert.Equal(BuildToolType.None, DataReaders.Cache.Require<BuildToolsDataReader>().ActiveTool);
    }

    [Theory]
    [InlineData(1024, 768)]
    [InlineData(1920, 1080)]
    [InlineData(2560, 1080)]
    public void The_title_stays_clear_of_the_buttons_and_of_a_full_purse(int width, int height)
    {
        EngineHost.Current.Services.Device.ScreenSize = new Vector2(width, height);
        var inventory = _game.Require<IInventoryService>();
        // Nine million of each currency makes the purse wide, the tightest case for the title. The
        // frames that follow let the layout adapt to the new texts and screen size.
        foreach (var currency in new[] { Goods.Coins, Goods.Gems, Goods.Tickets }) _game.Host.Await(inventory.ChangeQuantity(9_000_000, currency));
        _game.Host.Run(5);

        var panel = Find.First<Scenario_TopPanel>()!;
        var title = Edges(panel.GetComponentInChildren<ChallengeRequirementTopPanelController>()!);
        Assert.True(Edges(panel.GetComponentInChildren<Toggle>()!).Right < title.Left);
        Assert.True(title.Right < Edges(Find.First<ShrinkToWidth>()!).Left);

        // Reads the left edge from corner 0 and the right edge from corner 2, which lie diagonally
        // opposite, so the two x values span the full width.
        static (float Left, float Right) Edges(Component component)
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            ((RectTransform)component.Transform).GetWorldCorners(corners);
            return (corners[0].X, corners[2].X);
        }
    }

    private static List<T> CardRows<T>()
        where T : RequirementListItem =>
        Find.Named(typeof(T) == typeof(FilterRequirementListItem) ? "Scenario_BuildMode" : "Scenario_DioramaView")!.GetComponentsInChildren<T>();

    /// <summary>As "Cottage 2/2 done".</summary>
    private static string[] Rows<T>()
        where T : RequirementListItem =>
    [
        .. CardRows<T>().Select(static row =>
            string.Join(" ", row.GetComponentsInChildren<Label>().Select(static label => label.Text)) +
            (row.GetComponent<Animator>()!.GetBool("Completed") ? " done" : "")),
    ];

    /// <summary>Replaces the authored requirements between the arrival of the balancing and the loading of the scenario.</summary>
    private void Start()
    {
        // Remembers how many requests were made before, so that after a restart the wait cannot be
        // met by the inventory answer of the previous run.
        var earlier = _game.Requests.Count;
        _game.Host.RunUntil(() => _game.Requests.Skip(earlier).Contains("GET inventory 200"));
        Balancing.GetAll<ChallengeResource>().Single(static challenge => challenge.Name!.EndsWith("Valley", StringComparison.Ordinal))
            .ChallengeRequirements = new ChallengeRequirementDefinition
            {
                MinTotalStructuresAmount = 10,
                ChallengeStructureRequirement = [new() { Amount = 2, StructureResource = _cottage }, new() { Amount = 1, StructureResource = _villa }],
            };
        _game.Start();
    }

    /// <summary>
    /// Structures stand in a row 8 apart: the first at x = -40, the second at -32, the eleventh at
    /// 40.
    /// </summary>
    private StructureId Place(ResourceRef<StructureResource> structure, StructureType type = StructureType.PurchasedStructure) =>
        Structures.CreateStructure(structure, new Vector3(-40 + 8 * _placed++, 0, -20), Quaternion.Identity, type, PlacementSource.UserSpace).Id;

    /// <summary>
    /// Converts at 60 frames per second and rounds, so that a float product just below a whole
    /// number does not lose a frame: 0.35 s gives 21 frames.
    /// </summary>
    private void Wait(float seconds) => _game.Host.Run((int)MathF.Round(seconds * 60));

    private void Settle() => _game.Settle(frames: 70);
}
