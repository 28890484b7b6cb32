/*
 * Checks small helpers on balancing resources: star ratings, tag order, display names for missing
 * texts and lookup of quantities. Each test builds its resources in memory and needs no host.
 */
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.Comparers;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Tests;

public sealed class ResourceTests
{
    /// <summary>
    /// Raw ratings are hundredths of a star, limited to the range 0 to 5: 250 gives 2.5, while 740
    /// would give 7.4 and is cut to 5.
    /// </summary>
    [Theory]
    [InlineData(-20, 0)]
    [InlineData(250, 2.5)]
    [InlineData(740, 5)]
    public void Ratings_convert_to_stars(int raw, float stars) => Assert.Equal(stars, RatingUtils.ConvertStarRating(raw));

    [Fact]
    public void Tags_follow_their_order_and_missing_ones_come_first()
    {
        AbstractTagResource?[] tags = [new NamedTagResource { Order = 5 }, new ColorTagResource { Order = -1 }, null];

        Assert.Equal([null, -1, 5], tags.Order(new AbstractTagResourceOrderComparer()).Select(static tag => tag?.Order));
    }

    [Fact]
    public void Resource_names_are_the_fallback_for_missing_texts()
    {
        var texts = new LocaDataReader(new LocaData("English", []), new NoTexts());

        // A name is marked with asterisks only if a text id exists but has no text; without an id
        // it is shown plain.
        Assert.Equal("*Wood*", new NamedTagResource { Name = "Wood", LocaId = "tag" }.GetLocalizedName(texts));
        Assert.Equal("Wood", new NamedTagResource { Name = "Wood" }.GetLocalizedName(texts));
        Assert.Equal("No Name", new TagGroupResource().GetLocalizedName(texts));
        // Structure names lose the leading "Structure_" and have underscores turned into spaces. A
        // name that consists of the prefix alone leaves empty braces, while a missing name gets
        // the placeholder.
        Assert.Equal("{Old Barn}", new StructureResource { Name = "Structure_Old_Barn", NameLocaId = "barn" }.GetLocalizedStructureName(texts));
        Assert.Equal("{}", new StructureResource { Name = "Structure_" }.GetLocalizedStructureName(texts));
        Assert.Equal("{No Name}", new StructureResource().GetLocalizedStructureName(texts));
    }

    [Fact]
    public void The_first_entry_of_an_item_wins()
    {
        var wood = ResourceRef<ItemResource>.Of(Guid.NewGuid());
        // The entry with an empty reference is passed over, and the result is 2, neither the later
        // 3 nor the sum of 5.
        ResourceQuantity[] amounts = [new() { ResourceRef = default, Quantity = 1 }, new() { ResourceRef = wood, Quantity = 2 }, new() { ResourceRef = wood, Quantity = 3 }];

        Assert.Equal(2, ResourceUtil.GetResourceQuantityFromList(amounts, wood));
        Assert.Equal(0, ResourceUtil.GetResourceQuantityFromList(amounts, ResourceRef<ItemResource>.Of(Guid.NewGuid())));
    }
}
