/*
 * Checks how placed and destroyed structures move the progress of a challenge's requirements. The
 * constructor registers a small set of tags, structures and two challenges, then puts the readers
 * that give access to them into the shared cache. Each test initializes the service with one
 * challenge and publishes placements and removals on the core bus; the service writes the counts
 * into a model, which _reader turns into the Progress text. The design in _design is the test's
 * own record of structures, filled by Store.
 */
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.ChallengeRequirements.Data;
using Korvex.Vantor.Core.ChallengeRequirements.Services;
using Korvex.Vantor.Core.ChallengeTags.Data;
using Korvex.Vantor.Core.ChallengeTags.Data.Model;
using Korvex.Vantor.Core.ChallengeTags.Services;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Notifications;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.System.Logging;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.ServiceWrappers;
using Korvex.Vantor.Tests.Startup;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.ChallengeRequirement;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Tests.Requirements;

/// <summary>The challenge asks for 3 structures, one red roof, two that are red anywhere and wooden, and 2 benches.</summary>
public sealed class RequirementTests : IDisposable
{
    private readonly TestHost _host = new();
    /// <summary>
    /// Held by the test so that Store can add structures directly, without any notification; the
    /// cached structures reader looks at this same object.
    /// </summary>
    private readonly StructurePersistentModel _design = new();
    private readonly ChallengeProgressDataReader _reader;
    private readonly ChallengeRequirementService _service;
    private readonly ResourceRef<ChallengeResource> _challenge;
    private readonly ResourceRef<ChallengeResource> _sandbox;

    public RequirementTests()
    {
        // Comes first, because the service and the tests communicate over the notification buses.
        _ = new Buses();
        var roof = New<TagGroupResource>("Roof");
        var walls = New<TagGroupResource>("Walls");
        var red = New<NamedTagResource>("Red");
        var wood = New<NamedTagResource>("Wood");
        // Created ahead of the other structures, since the challenge has to refer to it.
        var bench = Structure("Bench", (wood, walls));
        var challenge = New<ChallengeResource>("Challenge");
        var sandbox = New<ChallengeResource>("Sandbox");
        // Red on a roof names a group, while the second tag requirement names none and so accepts
        // red in any group. Within one requirement all tags must be present on the same structure:
        // Kiln is red but not wooden and counts for neither.
        challenge.ChallengeRequirements = new ChallengeRequirementDefinition
        {
            MinTotalStructuresAmount = 3,
            ChallengeStructureRequirement = [new() { Amount = 2, StructureResource = Ref(bench) }],
            ChallengeTagRequirements =
            [
                new() { Amount = 1, ChallengeTagAssignment = [new() { Tag = Ref<AbstractTagResource>(red), Group = Ref(roof) }] },
                new() { Amount = 2, ChallengeTagAssignment = [new() { Tag = Ref<AbstractTagResource>(red) }, new() { Tag = Ref<AbstractTagResource>(wood) }] },
            ],
        };
        // The sandbox is registered without requirements of its own. Store finds structures by
        // name among what is registered here, so a new test structure has to be added to this
        // list.
        Balancing.Init(LoggerProvider.Get<RequirementTests>(),
        [
            roof, walls, red, wood, bench, challenge, sandbox,
            Structure("Cabin", (red, roof), (wood, walls)), Structure("Barn", (red, walls), (wood, walls)), Structure("Kiln", (red, walls)),
        ]);
        _challenge = Ref(challenge);
        _sandbox = Ref(sandbox);

        // Tags are set up after the resources they come from are registered.
        var tags = new TagsTransientModel();
        DataReaders.Cache.Add(new TagsDataReader(tags));
        new TagsService(new TagsDataWriter(tags)).Initialize();
        DataReaders.Cache.Add<IConfigDataReader>(new ConfigDataReader());
        DataReaders.Cache.Add<IStructuresDataReader>(new StructuresDataReader(_design, new StructureTransientModel(), null!, null!));
        // Writer and reader share this model, which is how a count made by the service becomes
        // visible in Progress.
        var model = new ChallengeProcessTransientModel();
        _reader = new ChallengeProgressDataReader(model);
        _service = new ChallengeRequirementService(new ChallengeProgressDataWriter(model));
    }

    /// <summary>
    /// The parts come in a fixed order: total, red roof, red and wooden, benches. A challenge
    /// without requirements gives an empty text.
    /// </summary>
    private string Progress => string.Join(" ", _reader.GetRequirementProgress().Select(static info => info.AmountString));

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Each row places one structure. Cabin has a red roof and wooden walls, so it counts for the
    /// total and both tag requirements; Barn is red on its walls only and misses the roof; Bench is
    /// wooden but not red, and is the one that counts for the last requirement.
    /// </summary>
    [Theory]
    [InlineData("Bench", "1/3 0/1 0/2 1/2")]
    [InlineData("Cabin", "1/3 1/1 1/2 0/2")]
    [InlineData("Barn", "1/3 0/1 1/2 0/2")]
    [InlineData("Kiln", "1/3 0/1 0/2 0/2")]
    public void A_structure_counts_for_every_requirement_that_it_matches(string name, string progress)
    {
        _service.Initialize(_challenge);

        var structure = Place(name);
        Assert.Equal(progress, Progress);

        // The second removal was never counted and must not leave a debt.
        Destroy(structure);
        Destroy(structure);
        Assert.Equal("0/3 0/1 0/2 0/2", Progress);
        // This is a new structure with a new id. Had the second removal taken the counts below
        // zero, the new placement would only bring them back to zero.
        Place(name);
        Assert.Equal(progress, Progress);
    }

    /// <summary>
    /// The first bench always counts, so a total of 2/3 means that the second one counted as well
    /// and 1/3 that it was ignored.
    /// </summary>
    [Theory]
    [InlineData(PlacementSource.UserSpace, StructureType.NotOwnedStructure, "2/3")]
    [InlineData(PlacementSource.UserSpace, StructureType.BrushedStructure, "1/3")]
    [InlineData(PlacementSource.ChallengeSpace, StructureType.PurchasedStructure, "1/3")]
    public void Only_what_the_player_placed_by_hand_counts(PlacementSource layer, StructureType type, string total)
    {
        _service.Initialize(_challenge);
        Place("Bench");

        var structure = Place("Bench", layer, type);
        Assert.StartsWith(total, Progress);

        // Removing the second structure must lead back to 1/3 in each row: a counted one is taken
        // off, an ignored one must not lower the count of the first.
        Destroy(structure);
        Assert.StartsWith("1/3", Progress);
    }

    [Fact]
    public void A_loaded_design_is_counted_once_and_a_move_changes_nothing()
    {
        // Store publishes nothing, so these two behave like a design that was there before the
        // challenge began. The one in MapSpace must be left out of the count.
        var bench = Store("Bench", PlacementSource.UserSpace, StructureType.PurchasedStructure);
        Store("Bench", PlacementSource.MapSpace, StructureType.PurchasedStructure);
        _service.Initialize(_challenge);

        _service.ImportStructures();
        // A move arrives as a placement with WasMovingStructure set; counted like a new one, it
        // would raise the total to 2/3 and fill the bench requirement.
        NotificationBuses.Core.GetPublishDataAction<StructurePlacedNotification>()(new(bench.Id, null, WasMovingStructure: true));

        Assert.Equal("1/3 0/1 0/2 1/2", Progress);
    }

    /// <summary>
    /// The override is switched off again before building, because it would hide the real counts.
    /// Two cabins and a bench reach the total and both tag requirements but leave the benches at
    /// 1/2. The second bench completes them, and the text stops at the required amounts: four
    /// structures read 3/3 and two red roofs 1/1.
    /// </summary>
    [Fact]
    public void All_are_met_by_building_or_by_the_developer_command()
    {
        _service.Initialize(_challenge);
        _service.ForceRequirementsMet(true);
        Assert.True(_reader.AllRequirementsMet());
        _service.ForceRequirementsMet(false);

        foreach (var name in new[] { "Cabin", "Cabin", "Bench" }) Place(name);
        Assert.False(_reader.AllRequirementsMet());

        Place("Bench");
        Assert.True(_reader.AllRequirementsMet());
        Assert.Equal("3/3 1/1 2/2 2/2", Progress);
    }

    [Fact]
    public void A_challenge_without_requirements_has_met_them_all()
    {
        _service.Initialize(_sandbox);

        // With nothing to fulfil, the challenge counts as met at once; the last value lets callers
        // tell this case from a challenge that was really completed.
        Assert.Equal(("", true, false), (Progress, _reader.AllRequirementsMet(), _reader.HasStructureOrTagRequirements()));
    }

    /// <summary>
    /// A fresh Guid for each resource keeps references apart, whatever the names are.
    /// </summary>
    private static T New<T>(string name)
        where T : AbstractResource, new() =>
        new() { Id = new ResourceId(Guid.NewGuid()), Name = name };

    private static ResourceRef<T> Ref<T>(T resource)
        where T : AbstractResource =>
        ResourceRef<T>.Of(resource);

    private static StructureResource Structure(string name, params (AbstractTagResource Tag, TagGroupResource Group)[] tags)
    {
        var structure = New<StructureResource>(name);
        structure.TagAssignments = [.. tags.Select(static tag => new TagAssignment { Tag = Ref(tag.Tag), Group = Ref(tag.Group) })];
        return structure;
    }

    /// <summary>
    /// Only publishes. The structure stays in _design, which a second removal and the numbering in
    /// Store rely on.
    /// </summary>
    private static void Destroy(StructureData structure) =>
        NotificationBuses.Core.GetPublishDataAction<StructureDestroyedNotification>()(new(structure.Id, structure));

    private StructureData Store(string name, PlacementSource layer, StructureType type)
    {
        // Single throws when a name is unknown or registered twice, so a mistyped name fails here
        // and not as a wrong count.
        var resource = Balancing.GetAll<StructureResource>().Single(structure => structure.Name == name);
        // The count serves as the next free number, which holds only as long as no structure is
        // taken out of _design.
        var structure = new StructureData(new StructureId(_design.Structures.Count, layer), Ref(resource), default, default, type);
        _design.Structures.Add(structure.Id, structure);
        return structure;
    }

    private StructureData Place(
        string name, PlacementSource layer = PlacementSource.UserSpace, StructureType type = StructureType.PurchasedStructure)
    {
        // Stored before the notification goes out, since that carries only the id and the receiver
        // has to look the structure up.
        var structure = Store(name, layer, type);
        NotificationBuses.Core.GetPublishDataAction<StructurePlacedNotification>()(new(structure.Id));
        return structure;
    }
}
