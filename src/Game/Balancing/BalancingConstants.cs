/*
 * Gives code typed references to particular balancing resources, so that it need not search the
 * loaded data for them. Each reference is created once, through Of, when the class is initialized,
 * and is read-only afterwards. BalancingService also uses the sandbox, test board and brush
 * references the other way round, as the ids of resources it creates itself.
 */
using Nimbral.Common.Balancing.Model.Item;
using Vantor.Common.Balancing.Model.Brush;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.Road;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Global.Inventory.Services;

/// <summary>Ids of balancing resources that code references directly. They must match the backend's data.</summary>
public static class BalancingConstants
{
    /// <summary>The sandbox, which is never saved.</summary>
    public static ResourceRef<ChallengeResource> DefaultChallengeBalancingRef { get; } = Of<ChallengeResource>("93790d41-fd4d-4a61-a0c6-68743b28ba96");

    /// <summary>A large, empty board for developers and tests; absent from the release.</summary>
    public static ResourceRef<ChallengeResource> TestBoardBalancingRef { get; } = Of<ChallengeResource>("5d0f6a52-7c1e-4b8a-9e34-2b6c8f1d7a90");

    public static ResourceRef<RoadResource> DefaultRoadBalancingRef { get; } = Of<RoadResource>("63b71e48-c373-4883-ba6a-ed78d3710fb8");

    /// <summary>
    /// BalancingService creates a brush under this id only in the scenario editor; otherwise the
    /// loaded data has to contain it.
    /// </summary>
    public static ResourceRef<BrushResource> DefaultBrushBalancingRef { get; } = Of<BrushResource>("36965881-4b9b-4c4b-864f-c9ee47190ce2");

    /// <summary>
    /// The item in which BalancingService states the entry cost of the sandbox and the test board.
    /// </summary>
    public static ResourceRef<ItemResource> TicketsBalancingRef { get; } = Of<ItemResource>("fb90eef1-cfae-4170-8e9d-d2aad3a1915b");

    public static ResourceRef<ChallengeResource> TutorialChallengeBalancingRef { get; } = Of<ChallengeResource>("e004a14b-f231-4394-8ced-3dedf8bb1d5a");

    public static ResourceRef<TagGroupResource> TagGroupCategory { get; } = Of<TagGroupResource>("80f7f041-50a7-49df-b9ee-4e646bbc9293");

    public static ResourceRef<TagGroupResource> TagGroupSpecialization { get; } = Of<TagGroupResource>("b6e77ab6-3434-b160-ef85-b096a112edfe");

    public static ResourceRef<TagGroupResource> TagGroupColor { get; } = Of<TagGroupResource>("70306e91-42df-4742-8fcd-bbcb782edd0d");

    public static ResourceRef<TagGroupResource> TagGroupMaterial { get; } = Of<TagGroupResource>("c1b8055b-1ea1-7230-a7fa-4d64132f0eca");

    public static ResourceRef<TagGroupResource> TagGroupSpecialSubject { get; } = Of<TagGroupResource>("59bde0a8-6f26-bffd-380c-d589e6a8397f");

    public static ResourceRef<TagGroupResource> TagGroupSpecialAttribute { get; } = Of<TagGroupResource>("13e21c33-4b5d-e208-15a3-6b1555ff974e");

    public static ResourceRef<TagGroupResource> TagGroupSpecialObject { get; } = Of<TagGroupResource>("b6682044-8443-9529-a958-f91edb8bb9f3");

    /// <summary>
    /// This and the two tags below refer to single named tags, whereas the references above them
    /// refer to tag groups, so the two kinds cannot be swapped by accident.
    /// </summary>
    public static ResourceRef<NamedTagResource> TagCategoryResidential { get; } = Of<NamedTagResource>("185f5e18-796c-596f-74a8-528f3b66d3e9");

    public static ResourceRef<NamedTagResource> TagCategoryCommercial { get; } = Of<NamedTagResource>("818312a5-102c-434a-b387-8e5a160b7579");

    public static ResourceRef<NamedTagResource> TagCategoryIndustrial { get; } = Of<NamedTagResource>("29e6cd17-0a41-feb9-234a-f73a94c3ca98");

    /// <summary>
    /// The compiler cannot tell whether a GUID really belongs to a T, so check the type argument
    /// against the data when adding an entry.
    /// </summary>
    private static ResourceRef<T> Of<T>(string guid)
        where T : class, IAbstractResource => ResourceRef<T>.Of(guid);
}
