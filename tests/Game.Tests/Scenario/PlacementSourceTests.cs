/*
 * Checks that PlacementSourceDataReader answers each permission question from that action's own
 * mask in the model.
 */
using Korvex.Vantor.Core.PlacementSources.Data;

namespace Korvex.Vantor.Tests.Scenario;

public sealed class PlacementSourceTests
{
    /// <summary>
    /// None is tested like any other layer: the mask All allows it, the mask UserSpace does not.
    /// </summary>
    [Theory]
    [InlineData(PlacementSource.UserSpace, PlacementSource.UserSpace, true)]
    [InlineData(PlacementSource.UserSpace, PlacementSource.ChallengeSpace, false)]
    [InlineData(PlacementSource.UserSpace, PlacementSource.None, false)]
    [InlineData(PlacementSource.UserSpace, PlacementSource.All, true)]
    [InlineData(PlacementSource.All, PlacementSource.None, true)]
    [InlineData(PlacementSource.All, PlacementSource.All, true)]
    public void A_mask_allows_the_layers_that_it_shares_a_bit_with(PlacementSource mask, PlacementSource layer, bool isAllowed)
    {
        var reader = new PlacementSourceDataReader(new PlacementSourceTransientModel { CanDelete = mask });

        Assert.Equal(isAllowed, reader.CanDelete(layer));
        // Only the deletion mask is set, so structures stay refused even for layers that may be
        // deleted.
        Assert.False(reader.CanEditStructures(layer));
    }
}
