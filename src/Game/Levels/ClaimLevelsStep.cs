/*
 * Sends level-up requests one after another while the player's experience covers the next level,
 * then shows a single notice once the menu has loaded. StartRequests subscribes to the loading
 * notification before it starts ClaimAsync, and _menuOpened links the two. Level and
 * IsNextLevelOpen are computed from the inventory on each read, so the loop sees the effect of
 * each request.
 */
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Inventory.PracticeChallenge;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.System.Bootstraps;
using Nimbral.Common.Balancing.Model.Singleton;

namespace Korvex.Vantor.System.Startup.AreaSteps;

/// <summary>
/// Claims each level whose experience is complete. One stays open when the game is closed before its level-up screen, or when that
/// screen's request fails.
/// </summary>
public sealed class ClaimLevelsStep(LoadingStepInitParams initParams) : MenuRequestStep(MetaSteps.ClaimLevels, initParams)
{
    private readonly UserDataReader _users = DataReaders.Cache.Require<UserDataReader>();
    private readonly TaskCompletionSource _menuOpened = new();

    /// <summary>
    /// The start level is the lower bound and also the fallback without a level item: an item level
    /// of 3 with a start level of 5 gives 5.
    /// </summary>
    private int Level => Inventory.TryGetItemLevel(Balancing.Singleton<CurrenciesSingleton>().UserProgression, out var level)
        ? Math.Max(level, _users.GetStartLevel())
        : _users.GetStartLevel();

    /// <summary>
    /// False when there is no progression entry for the next level or no experience count.
    /// Experience equal to the cost is enough.
    /// </summary>
    private bool IsNextLevelOpen =>
        _users.TryGetProgressionInfoForLevel(Level + 1, out var next)
        && Inventory.TryGetItemCount(Balancing.Singleton<CurrenciesSingleton>().UserProgression, out var experience)
        && experience >= next.Cost;

    private static IInventoryDataReader Inventory => PracticeChallengeInventoryDataReader.Unwrap(DataReaders.Cache.Require<IInventoryDataReader>());

    protected override void StartRequests()
    {
        Action? unsubscribe = null;
        // The notification may come before ClaimAsync waits for it; the completed task then lets
        // it continue at once.
        NotificationBuses.Application.Subscribe<ContextFinishedLoadingNotification>(() => _menuOpened.TrySetResult(), ref unsubscribe);
        InitParams.RegisterResponse(() => unsubscribe?.Invoke());
        TaskRunner.Start(ClaimAsync(), onException: OnRequestFailed);
    }

    private async Task ClaimAsync()
    {
        var services = InitParams.ServiceLocator;
        services.Require<IUserService>().UpdatePlayerProgressionTable();
        var before = Level;
        // Checked before each request, so leaving the area stops further claims but not one
        // already sent.
        while (!InitParams.IsAreaLeft && IsNextLevelOpen)
        {
            var current = Level;
            await PracticeChallengeInventoryService.Unwrap(services.Require<IInventoryService>()).LevelUpPlayerAsync();
            // Without this exit the loop would not end, as the experience would still cover the
            // same level.
            if (Level == current) break; // the offline mode grants none
        }

        // Compares with the level at the start, so going from 3 to 5 gives one notice and no
        // change gives none.
        if (Level == before) return;
        await _menuOpened.Task; // a toast needs an open screen
        var texts = DataReaders.Cache.Require<LocaDataReader>();
        services.Get<IErrorsService>()?.ShowNotice(texts.Tr("LevelUp_Title"), texts.Tr("LevelUp_Text"));
    }
}
