/*
 * Plays the filter menu through real pointer input and checks the list of structures, the option
 * toggles and the badges of active filters against each other. The constructor opens the menu on
 * the buildings shelf of the Valley challenge, so a test starts with its first Choose. Options and
 * Badges query the scene anew on each access, because choosing a filter or pressing a tab changes
 * what they find. Dispose closes the game and fails a test that left errors in the log.
 */
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Core.ChallengeRequirements.Controllers;
using Korvex.Vantor.Core.ChallengeRequirements.Data.FilterDefinitions;
using Korvex.Vantor.Core.FilterMenu.DisplayElements;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Global.Filtering.Services;
using Korvex.Vantor.System.Persistence.DataAccess;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.EndToEnd.BuildMenu;

/// <summary>The filter menu and the row of active filters, in a challenge with requirements.</summary>
public sealed class FilterMenuTests : IDisposable
{
    private readonly MenuPlayer _player = new("Valley");

    public FilterMenuTests()
    {
        _player.Press("Tools/Buildings");
        _player.Press("Buttons/Filter");
    }

    private static FilteringDataReader Filter => DataReaders.Cache.Require<FilteringDataReader>();

    private static List<Toggle> Options => Find.First<FilterSelectionListDisplay>()!.GetComponentsInChildren<Toggle>();

    private static List<AnimatedButton> Badges =>
        [.. Find.Named("ActiveFilters")!.GetComponentsInChildren<ActiveFilterDisplay>().SelectMany(static badge => badge.GetComponentsInChildren<AnimatedButton>())];

    public void Dispose()
    {
        // The errors are copied before the game is disposed and asserted after it, so a failing
        // assertion cannot keep the game open.
        var errors = _player.Host.Log.Errors.ToList();
        _player.Dispose();
        Assert.Empty(errors);
    }

    [Fact]
    public void Tags_of_one_tab_widen_the_list_and_tags_of_another_narrow_it()
    {
        // Entries builds a new list on each call, so these snapshots keep their content while the
        // filters change.
        var all = MenuPlayer.Entries;
        Choose(0);
        var first = MenuPlayer.Entries;
        Assert.Equal(all.Where(HasTag(Filter.GetActiveFilters()[0])), first);

        Choose(1);
        var either = MenuPlayer.Entries;
        // Sets are compared because the union puts the matches of the first tag in front, which
        // need not be the order of the list.
        Assert.Equal(first.Union(all.Where(HasTag(Filter.GetActiveFilters()[1]))).ToHashSet(), either.ToHashSet());

        _player.Press("Tabs/Material");
        Choose(0);
        // Index 2 is the third tag chosen. It is applied to the union of the first two, so the
        // result is (first or second) and third.
        Assert.Equal(either.Where(HasTag(Filter.GetActiveFilters()[2])), MenuPlayer.Entries);
        Assert.Equal(("3/6", "3"), (_player.Game.Ui.TextOf("FilterMenu/Count"), _player.Game.Ui.TextOf("Filter/Badge")));

        _player.Press("Tabs/Category");
        // Returning to the tab shows its two choices still on, although a tag of another tab was
        // chosen in between.
        Assert.Equal([true, true, false, false, false], Options.Select(static option => option.IsOn));
        _player.Press("Reset/Slot/Chip");
        Assert.Equal(all, MenuPlayer.Entries);
        Assert.Equal(("0/6", false), (_player.Game.Ui.TextOf("FilterMenu/Count"), _player.Game.Ui.IsVisible("Filter/Badge")));
        Assert.DoesNotContain(Options, static option => option.IsOn);
        Assert.Empty(Badges);
    }

    [Fact]
    public void At_six_tags_only_the_active_ones_can_be_clicked_until_a_badge_removes_one()
    {
        _player.Press("Tabs/Color");
        for (var i = 0; i < 6; i++) Choose(i);
        // The seventh click still has to reach the option, since Click asserts the pointer target,
        // but it must not add a filter.
        Choose(6);
        Assert.Equal([true, true, true, true, true, true, false], Options.Select(static option => option.Interactable));
        Assert.Equal((6, 6), (Filter.GetCurrentFilterCount(), Badges.Count));

        _player.Click(Badges[0].Owner);
        _player.Settle();

        // Option 5, the last one chosen, goes off, so the first badge belongs to the newest
        // filter.
        Assert.Equal([true, true, true, true, true, false, false], Options.Select(static option => option.IsOn));
        Assert.All(Options, static option => Assert.True(option.Interactable));
    }

    [Fact]
    public void The_reset_button_needs_two_filters_and_an_empty_result_says_so()
    {
        Choose(0);
        Assert.False(_player.Game.Ui.IsVisible("Reset/Slot"));
        Choose(1);
        Assert.True(_player.Game.Ui.IsVisible("Reset/Slot"));
        Choose(1);
        Assert.False(_player.Game.Ui.IsVisible("Reset/Slot"));

        // A default reference matches no structure, which empties the list without depending on
        // the tags in the balancing.
        _player.Game.Require<IFilteringService>().ApplyCustomStructureFilter(new StructureIdFilterDefinition(default), "Nothing");
        _player.Host.Run(2);
        Assert.Empty(MenuPlayer.Tiles);
        Assert.True(_player.Game.Ui.IsVisible("List/NoMatch"));
    }

    [Fact]
    public void A_tag_that_takes_over_the_badge_of_a_requirement_removes_only_itself()
    {
        Choose(2);
        _player.Press("Tabs/Requirements");
        _player.Click(Find.Named("FilterMenu")!.GetComponentsInChildren<FilterRequirementListItem>()[0].Owner);
        _player.Settle();
        Assert.Equal("Requirements", Assert.Single(Badges).GetComponentInChildren<Label>()!.Text);

        _player.Press("Tabs/Category");
        Choose(0);
        Choose(1);
        // Badges run from newest to oldest: after options 0 and 1, Badges[1] belongs to option 0.
        // Option 2 is off as well, because the requirement had replaced it.
        _player.Click(Badges[1].Owner);

        Assert.False(Filter.IsCustomStructureFilterActive());
        Assert.Equal([false, true, false, false, false], Options.Select(static option => option.IsOn));
    }

    [Fact]
    public void A_structure_dragged_across_the_badge_of_a_filter_stays_in_the_hand()
    {
        Choose(0);
        _player.Press("Buttons/Filter");
        var tile = MenuPlayer.Tiles[0].Owner;
        var toBadge = ScreenGestures.Centre(Badges[0].Owner) - ScreenGestures.Centre(tile);

        _player.PointerDown(tile);
        // Sixty steps of a fortieth cover one and a half times the distance, so the pointer
        // crosses the badge and ends beyond it with the button still held.
        _player.MovePointer(toBadge / 40, 60);

        Assert.True(DataReaders.Cache.Require<IStructuresDataReader>().BeingPlacedStructureSelected);
    }

    private static Func<ResourceRef<StructureResource>, bool> HasTag(ResourceRef<AbstractTagResource> tag) =>
        structure => structure.Get().TagAssignments!.Any(assignment => assignment.Tag.Guid == tag.Guid);

    private void Choose(int option)
    {
        _player.Click(Options[option].Owner);
        // Runs ten frames after the click so that the list and the toggles have followed before
        // they are read.
        _player.Host.Run(10);
    }
}
