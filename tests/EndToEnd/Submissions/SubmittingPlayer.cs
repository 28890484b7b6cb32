/*
 * Opens the "Valley" board and gives submission tests shortcuts to stock the inventory, place
 * structures, press controls and read results back. The board is created by a property
 * initialiser, which runs before the constructor body, so it already exists when the requirements
 * are forced to met. The static getters store nothing and ask the readers again on each access, so
 * a test that compares before and after has to keep the earlier value in a local.
 */
using Korvex.Engine;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Vantor.Core.ChallengeRequirements.Services;
using Korvex.Vantor.Core.Requirements.Services;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Submissions.Data;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Utilities.Constants;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Singleton;

namespace Korvex.Vantor.EndToEnd.Submissions;

/// <summary>Base of the submission tests: a player in a challenge with an open run, whose requirements count as met.</summary>
public abstract class SubmittingPlayer : IDisposable
{
    /// <summary>
    /// Counts the structures put down by all calls of Place together. It is not reset, so a later
    /// call continues the row instead of building on top of the earlier pieces.
    /// </summary>
    private int _placed;

    protected SubmittingPlayer() => MeetRequirements();

    protected TestBoard Board { get; } = new("Valley");

    protected TestHost Host => Board.Host;

    protected IUiDriver Ui => Board.Ui;

    protected static ChallengeData Challenge => TestBoard.Reader<ChallengesDataReader>().GetCurrentChallenge()!;

    /// <summary>Tickets that the challenge costs.</summary>
    protected static int Fee => Challenge.ResourceRef.Get().EntryCost.Quantity;

    /// <summary>Coins that it pays for a submission.</summary>
    protected static int Reward => Challenge.ResourceRef.Get().SubmissionReward.Quantity;

    protected static ResourceRef<ItemResource> Experience => new(Balancing.Singleton<CurrenciesSingleton>().UserProgression.Guid);

    protected static SubmissionState State => TestBoard.Reader<SubmissionDataReader>().GetSubmissionState();

    protected static string SavePath => EngineHost.Current.Services.Folders.InPersistent(ProjectPaths.GetChallengeSavePath(Challenge.ResourceRef));

    /// <summary>
    /// The filter runs when the result is enumerated, not when the property is read.
    /// </summary>
    protected IEnumerable<string> Uploads => Board.Game.Requests.Where(static request => request.StartsWith("PUT challenge/", StringComparison.Ordinal));

    public void Dispose()
    {
        Board.Dispose();
        GC.SuppressFinalize(this);
    }

    protected static int Count(ResourceRef<ItemResource> item) => TestBoard.Reader<IInventoryDataReader>().GetLocalItemCount(item);

    protected static int PriceOf(string kind) => BoardBrushing.Kind(kind).Get().Cost!.Quantity;

    /// <summary>
    /// The cast is needed to reach ForceRequirementsMet on the concrete service, and it throws if
    /// another implementation is registered.
    /// </summary>
    protected void MeetRequirements(bool force = true) => ((ChallengeRequirementService)Board.Service<IChallengeRequirementService>()).ForceRequirementsMet(force);

    protected void Own(ResourceRef<ItemResource> item, int count) => Host.Await(Board.Service<IInventoryService>().ChangeQuantity(count, item));

    /// <summary>Adds structures to a row. An owned one is taken from the inventory, as when it is dragged from the shelf.</summary>
    protected void Place(string kind, int count = 1, StructureType type = StructureType.PurchasedStructure)
    {
        if (type == StructureType.PurchasedStructure)
        {
            // Stock is added first so that the removal has something to take. Other structure
            // types skip both steps and leave the inventory alone.
            Own(new(BoardBrushing.Kind(kind).Guid), count);
            Board.Service<IInventoryService>().RemoveItemLocally(BoardBrushing.Kind(kind), count);
        }

        // Pieces stand 14 apart from x = -30: the first three land at -30, -16 and -2, all at -20
        // on the other axis.
        for (var i = 0; i < count; i++) Board.Put(kind, -30 + 14 * _placed++, -20, type: type);
    }

    protected void ShowDiorama() => Press("Content/View");

    /// <summary>Presses a control once it is visible, and waits for the screens to come to rest.</summary>
    protected void Press(string path)
    {
        WaitFor(path);
        Ui.Press(path);
        // Lets the press take effect first, since Settle's lock check would pass at once if no
        // lock had been taken yet.
        Host.Run(2);
        Settle();
    }

    protected void WaitFor(string path)
    {
        Host.RunUntil(() => Ui.IsVisible(path));
        Settle();
    }

    private void Settle()
    {
        // Waits until nothing holds the input lock, then runs 15 more steps.
        Host.RunUntil(static () => QuendelContainer.Get<IUiDirector>().InputLockHandler.GetLockReasons().Count == 0);
        Host.Run(15);
    }
}
