/*
 * Tests the structure filter of the build menu on a small balancing set of eight tags and four
 * houses. The constructor loads the set, lets the tags service prepare its model and registers
 * both data readers before it creates the filtering service. Tests then add or remove tags through
 * the service, refresh the list and read it back through the reader, while the buses record the
 * notifications in order.
 */
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.ChallengeRequirements.Data;
using Korvex.Vantor.Core.ChallengeRequirements.Data.FilterDefinitions;
using Korvex.Vantor.Core.ChallengeTags.Data;
using Korvex.Vantor.Core.ChallengeTags.Data.Model;
using Korvex.Vantor.Core.ChallengeTags.Services;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Global.Filtering.Notifications;
using Korvex.Vantor.Global.Filtering.Services;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.Tests.Startup;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Tests.BuildMenu;

/// <summary>Colours and materials; the colours of roofs lie in a group below that of the colours.</summary>
public sealed class FilteringTests : IDisposable
{
    private readonly TestHost _host = new();
    /// <summary>
    /// Only these three kinds are recorded, and the limit test compares the whole sequence, so
    /// noting another kind could change its expectation.
    /// </summary>
    private readonly Buses _buses = new Buses().NoteData<TagAddedToFilterNotification>().NoteData<TagRemovedFromFilterNotification>()
        .Note<FilterMaxLimitStateChangedNotification>();

    private readonly TagGroupResource _colours = Group("Colours");
    private readonly TagGroupResource _materials = Group("Materials");
    /// <summary>
    /// Assigned in the constructor because it needs its parent group, and a field initialiser
    /// cannot refer to another instance field.
    /// </summary>
    private readonly TagGroupResource _roofs;
    private readonly NamedTagResource _red;
    private readonly NamedTagResource _blueRoof;
    private readonly NamedTagResource _wood;
    private readonly FilteringDataReader _reader;
    private readonly FilteringService _service;
    private readonly TagsDataReader _tags;

    public FilteringTests()
    {
        _roofs = Group("Roofs", _colours);
        (_red, _blueRoof, _wood) = (Tag("Red", _colours, 2), Tag("Blue roof", _roofs, 1), Tag("Wood", _materials, 1));
        // The order of the houses matters: tests fetch "blue wood" by index 1 and "red stone" by
        // index 2. The five extra tags bring the total to eight, enough to go beyond the limit of
        // six.
        Balancing.Init(LoggerProvider.Get<FilteringTests>(),
        [
            _roofs, _colours, _materials, _red, _blueRoof, _wood, .. Enumerable.Range(0, 5).Select(i => Tag($"More {i}", _materials, i)),
            House("red wood", (_red, _colours), (_wood, _materials)), House("blue wood", (_blueRoof, _roofs), (_wood, _materials)),
            House("red stone", (_red, _colours)), House("plain"),
        ]);
        var tags = new TagsTransientModel();
        // The reader is cached and the tags service initialised before the filtering objects
        // exist, as filtering works on the groups of the tags.
        DataReaders.Cache.Add(_tags = new TagsDataReader(tags));
        new TagsService(new TagsDataWriter(tags)).Initialize();
        var model = new FilteringModel();
        DataReaders.Cache.Add(_reader = new FilteringDataReader(model));
        _service = new FilteringService(new FilteringDataWriter(model));
    }

    /// <summary>
    /// Evaluated afresh on each access, so it reflects the latest refresh.
    /// </summary>
    private IEnumerable<string?> Shown => _reader.GetFilteredStructures().Select(static house => house.Get().Name);

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Roofs lie below Colours, so red and blue roof share a root and either is enough: three
    /// houses stay and "plain" drops out. Wood belongs to another root and must match as well,
    /// which removes "red stone".
    /// </summary>
    [Fact]
    public void Tags_below_one_root_widen_the_list_and_those_of_another_narrow_it()
    {
        _service.UpdateFilteredStructures();
        Assert.Equal(["red wood", "blue wood", "red stone", "plain"], Shown);

        _service.AddTagToActiveFilter(ResourceRef<NamedTagResource>.Of(_red));
        _service.AddTagToActiveFilter(ResourceRef<NamedTagResource>.Of(_blueRoof));
        _service.UpdateFilteredStructures();
        Assert.Equal(["red wood", "blue wood", "red stone"], Shown);

        _service.AddTagToActiveFilter(ResourceRef<NamedTagResource>.Of(_wood));
        _service.UpdateFilteredStructures();
        Assert.Equal(["red wood", "blue wood"], Shown);
    }

    [Fact]
    public void Six_tags_are_the_limit_and_crossing_it_notifies_in_both_directions()
    {
        var tags = Balancing.GetAll<NamedTagResource>();
        // The seventh tag is refused without a notification, as six are already active.
        foreach (var tag in tags.Take(7)) _service.AddTagToActiveFilter(ResourceRef<NamedTagResource>.Of(tag));
        // This tag was never accepted, so removing it changes nothing and sends nothing; only the
        // next removal lowers the count to 5.
        _service.RemoveTagFromActiveFilter(ResourceRef<NamedTagResource>.Of(tags[6]));
        _service.RemoveTagFromActiveFilter(ResourceRef<NamedTagResource>.Of(tags[0]));

        Assert.Equal(5, _reader.GetCurrentFilterCount());
        // The state of the limit changes when the sixth tag is added and again when the first one
        // is removed, each time after the notification for the tag itself.
        Assert.Equal(
            [.. Enumerable.Repeat("TagAddedToFilter", 6), "FilterMaxLimitStateChanged", "TagRemovedFromFilter", "FilterMaxLimitStateChanged"],
            _buses.Received);
    }

    [Fact]
    public void A_custom_filter_overrides_the_tags_until_they_are_applied_again()
    {
        var stone = Balancing.GetAllRefs<StructureResource>()[2];
        _service.AddTagToActiveFilter(ResourceRef<NamedTagResource>.Of(_wood));
        // Takes effect at once, without a refresh, and ignores the active wood tag, which "red
        // stone" does not have.
        _service.ApplyCustomStructureFilter(new StructureIdFilterDefinition(stone), "One of these");
        Assert.Equal(["red stone"], Shown);
        Assert.Equal("One of these", _reader.GetCustomFilterName());

        // Refreshing drops the custom filter and goes back to the wood tag, which stayed active
        // all along.
        _service.UpdateFilteredStructures();

        Assert.Equal(["red wood", "blue wood"], Shown);
        Assert.False(_reader.IsCustomStructureFilterActive());
    }

    [Fact]
    public void Structures_match_a_tag_in_its_group_and_in_any()
    {
        var house = Balancing.GetAllRefs<StructureResource>()[1];
        var tag = ResourceRef<AbstractTagResource>.Of(_blueRoof.Id.Guid);
        var assignments = _tags.GetComparableStructureTags(house);

        // The house has two tags, and each is listed once with its own group and once with an
        // empty group that stands for any, which makes four. Parent groups are not added, so blue
        // roof does not appear under Colours.
        Assert.Equal(4, assignments.Count);
        Assert.Contains(new ComparableTagAssignment(tag, ResourceRef<TagGroupResource>.Of(_roofs)), assignments);
        Assert.Contains(new ComparableTagAssignment(tag, default), assignments);
        Assert.DoesNotContain(new ComparableTagAssignment(tag, ResourceRef<TagGroupResource>.Of(_colours)), assignments);
        Assert.Same(_colours, _tags.GetRootGroup(ResourceRef<TagGroupResource>.Of(_roofs)));
        // Only tags directly in the group count; the blue roof of the group below is left out.
        Assert.Equal(["Red"], _tags.GetTagGroupTags(ResourceRef<TagGroupResource>.Of(_colours)).Select(static t => t.Get().Name));
    }

    private static TagGroupResource Group(string name, TagGroupResource? parent = null) =>
        new() { Id = ResourceId.Generate(), Name = name, Parent = parent is null ? default : ResourceRef<TagGroupResource>.Of(parent) };

    private static NamedTagResource Tag(string name, TagGroupResource group, int order) =>
        new() { Id = ResourceId.Generate(), Name = name, Order = order, TagGroups = [ResourceRef<TagGroupResource>.Of(group)] };

    /// <summary>
    /// A house without tags gets null instead of an empty list, so "plain" also covers structures
    /// that have no assignments at all.
    /// </summary>
    private static StructureResource House(string name, params (NamedTagResource Tag, TagGroupResource Group)[] tags) => new()
    {
        Id = ResourceId.Generate(),
        Name = name,
        TagAssignments = tags.Length == 0 ? null :
        [
            .. tags.Select(static t => new TagAssignment
            {
                Tag = ResourceRef<AbstractTagResource>.Of(t.Tag.Id.Guid), Group = ResourceRef<TagGroupResource>.Of(t.Group),
            }),
        ],
    };
}
