/*
 * Plays through two unfinished towns that were built from the same twelve cottages. The first is
 * saved and left, which returns its cottages, and the second uses them up when it is submitted.
 * Back in the first town the buildings still stand but count as not owned, and the player buys
 * them again in packs before submitting. Two extra saves, a copy for the practice challenge and a
 * damaged one, lie in the folder meanwhile and must not disturb this.
 */
using Korvex.Engine;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.ChallengeRequirements.Services;
using Korvex.Vantor.Core.Requirements.Services;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Utilities.Constants;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.EndToEnd.Submissions;

/// <summary>Two unfinished towns that contain the same copies of their buildings.</summary>
public sealed class SharedCopiesTests : SubmittingPlayer
{
    /// <summary>More than the player could place without owning them.</summary>
    private const int Cottages = 12;

    private const string Toast = "GenericToast/Content/Card";

    private static IStructuresDataReader Structures => TestBoard.Reader<IStructuresDataReader>();

    [Fact]
    public void A_town_keeps_the_buildings_that_another_one_used_up_and_pays_for_them_again()
    {
        Own(Goods.Tickets, 500);
        Own(Goods.Coins, 1000);
        Place("Cottage", Cottages);
        Press("Content/Back");
        Press("Popup/Card/Leave");
        Board.Game.WaitForMenu();
        // Has to run before LeaveDamagedSave, since it expects exactly one save in the folder.
        LeaveSaveOfPractice();
        LeaveDamagedSave();

        SubmitAnotherTown();
        Board.Game.EnterChallenge("Valley");

        WaitFor(Toast);
        Assert.StartsWith($"{Cottages} buildings", Ui.TextOf(Toast + "/Message"));
        // None of the twelve cottages is owned any more, yet none has disappeared.
        Assert.Equal((0, Cottages), (Structures.GetOwnedStructuresPlacedByUser().Count, Structures.GetNotOwnedStructuresCount()));

        // After a reload the buildings are still unowned, but the message about them is not
        // repeated.
        Board.Reload();
        Assert.False(Ui.IsVisible(Toast));
        Assert.Equal(Cottages, Structures.GetNotOwnedStructuresCount());
        MeetRequirements();
        var (coins, reward) = (Count(Goods.Coins), Reward);
        ShowDiorama();
        Press("Content/Submit");
        // A pack holds five cottages, so twelve of them need three packs.
        Assert.EndsWith($" {3 * PriceOf("Cottage")}", Ui.TextOf("Unbought/Card/All/Face/Content/Label"));
        // Each pack pays for five buildings: 12 - 5 = 7, 7 - 5 = 2, and the third pack covers the
        // last two.
        foreach (var unpaid in (int[])[7, 2, 0])
        {
            Press("Unbought/Card/Buy");
            Host.RunUntil(() => Structures.GetNotOwnedStructuresCount() == unpaid);
            Host.Run(30); // a quicker press would count as a double click
        }

        Press("Content/Submit");
        WaitFor("Result/Card");
        Assert.Equal(coins - 3 * PriceOf("Cottage") + reward, Count(Goods.Coins));
        // Three packs bring 15 cottages, of which the town takes 12.
        Assert.Equal(3, Count(Goods.Cottage));
    }

    private static void LeaveSaveOfPractice()
    {
        var saves = EngineHost.Current.Services.Folders.InPersistent(ProjectPaths.ChallengeSaveFolderPath);
        File.Copy(Directory.GetFiles(saves).Single(), EngineHost.Current.Services.Folders.InPersistent(
            ProjectPaths.GetChallengeSavePath(BalancingConstants.TutorialChallengeBalancingRef)));
    }

    /// <summary>Ends before a number, which the reader reports in another way than other damage.</summary>
    private static void LeaveDamagedSave()
    {
        var folders = EngineHost.Current.Services.Folders;
        var save = File.ReadAllText(Directory.GetFiles(folders.InPersistent(ProjectPaths.ChallengeSaveFolderPath))[0]);
        // Adding 4, the length of the searched text, cuts the save right behind the colon, where
        // the number should follow.
        var end = save.IndexOf("\"z\":", save.IndexOf("StructurePersistentModel", StringComparison.Ordinal), StringComparison.Ordinal) + 4;
        // This challenge has no save of its own yet, so the damaged file does not replace the town
        // under test.
        var unplayed = Balancing.GetAll<ChallengeResource>().First(static challenge => challenge.Name == "Hilltop");
        File.WriteAllText(folders.InPersistent(ProjectPaths.GetChallengeSavePath(ResourceRef<ChallengeResource>.Of(unplayed))), save[..end]);
    }

    private void SubmitAnotherTown()
    {
        // The card of the other challenge may appear only after the menu has loaded its list.
        Host.RunUntil(static () => FindOther() is not null);
        Board.Game.EnterChallenge(FindOther()!);
        var board = TestBoard.InRunningArea(Board.Game);
        Host.Run(2);
        ((ChallengeRequirementService)board.Service<IChallengeRequirementService>()).ForceRequirementsMet(true);
        // Lowers the local count by the number of cottages that the loop below puts on the board.
        board.Service<IInventoryService>().RemoveItemLocally(BoardBrushing.Kind("Cottage"), Cottages);
        // Two rows of six, 14 m apart: number 7 stands at x = 14 * 1 - 30 = -16 and z = 14 * 1 -
        // 20 = -6.
        for (var i = 0; i < Cottages; i++) board.Put("Cottage", 14 * (i % 6) - 30, 14 * (i / 6) - 20);
        Press("Content/View");
        ShowDiorama();
        // The hint counts the cottages shared with the saved first town, whose save is what makes
        // them known here.
        Assert.StartsWith($"{Cottages} of these buildings also stand in A Town in the Valley", Ui.TextOf("Hints/Shared"));
        Press("Content/Submit");
        WaitFor("Result/Card");
        // The submission may or may not bring a new level, so either screen can come first.
        Host.RunUntil(() => Ui.IsVisible("Result/Card/Continue") || Ui.IsVisible("LevelUp/Card/Continue"));
        if (Ui.IsVisible("LevelUp/Card/Continue")) Press("LevelUp/Card/Continue");
        Press("Result/Card/Continue");
        Board.Game.WaitForMenu();

        // These two take turns.
        static string? FindOther() =>
            ChallengeCards.In("Submission").Select(ChallengeCards.NameOf).FirstOrDefault(static name => name is "Harbour" or "Orchard");
    }
}
