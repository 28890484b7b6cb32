/*
 * Checks how player levels are derived from the balancing's progression table and how a user
 * record becomes the game's own user data. PlayerLevels.Create turns table entries into ranges of
 * account value, which UserDataWriter stores and UserDataReader looks up by level.
 */
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Data.Mappers;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Item.Levelable;
using Nimbral.Common.User;
using Nimbral.Common.User.Metadata;
using WireClubRole = Nimbral.Common.Club.ClubRole;

namespace Korvex.Vantor.Tests.Players;

public sealed class PlayerTests
{
    [Fact]
    public void Levels_start_at_their_cumulative_cost()
    {
        // The entries are out of order on purpose, and the start level has none, so Create must
        // sort them and add level 1 itself.
        var table = new ProgressionTableResource { StartLevel = 1, ProgressionTable = [Entry(4, 200), Entry(2, 100), Entry(3, 150)] };

        var levels = PlayerLevels.Create(table).Select(static l => (l.Level, l.FromAccountValue, l.ToToAccountValue, l.Cost));

        // Each level starts at the sum of the costs so far: 100, then 100 + 150 = 250, then 250 +
        // 200 = 450. Level 4 has no successor, so its range ends where it starts.
        Assert.Equal([(1, 0, 100, 0), (2, 100, 250, 100), (3, 250, 450, 150), (4, 450, 450, 200)], levels);
    }

    [Fact]
    public void Levels_resolve_when_the_balancing_also_lists_the_start_level()
    {
        var data = new TransientUserData();
        // Level 1 is both the start level and an entry here, and that duplicate must not break the
        // lookup by level.
        var table = new ProgressionTableResource { StartLevel = 1, ProgressionTable = [Entry(1, 0), Entry(2, 100)] };

        new UserDataWriter(data).SetProgressionData(PlayerLevels.Create(table));

        Assert.True(new UserDataReader(data).TryGetProgressionInfoForLevel(2, out var second));
        Assert.Equal(100, second.Cost);
    }

    [Fact]
    public void A_player_in_an_unknown_role_is_shown_without_one()
    {
        using var log = new GameLog();
        var record = new UserDto { UserId = "7", UserName = "Ada Alder", UserMetadata = new PublicUserMetadata { ClubRole = (WireClubRole)7, Level = 3, LevelProgression = 30 } };

        var player = UserDTOMapper.Map(record, nextLevelRequirement: 120);

        Assert.Equal((ClubRole.None, 3, null), (player.ClubRole, player.Level, player.WithSubmissionsMetaData));
        // 30 of the 120 passed to the mapper.
        Assert.Equal(0.25f, player.GetLevelProgressPercentageUncapped());
        Assert.Equal(["Error Unmapped Nimbral ClubRole 7. Using None"], log.Lines);
    }

    private static ProgressionEntry Entry(int level, int cost) => new() { Level = level, Costs = [new ResourceQuantity { Quantity = cost }] };
}
