/*
 * Lets developers set counts and levels from console commands, using the writer, API and reader of
 * the main part of the service. Most commands compute the difference between a target and the held
 * value, send it, and let UpdateInventoryFromDto store the backend's answer.
 * SetAllStructuresToOwnedLocally instead writes straight to the model. The commands return before
 * their requests finish, and RunCheat logs a failure.
 */
using Korvex.Quendel.DevCon;
using Korvex.Vantor.Global.Inventory.Notifications;
using Korvex.Vantor.Utilities.Constants;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Inventory.Cheat;
using Vantor.Common.Balancing.Model.Structure;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Global.Inventory.Services;

// Developer commands. The backend accepts their requests only in developer mode.
public sealed partial class InventoryService
{
    private const int LocallyOwnedStructureCount = 500;
    private const int CheatedStructureCount = 999;
    private const int KachingAmount = 1_000_000;

    /// <summary>Gives 500 of every structure without a backend request. For developer mode and the scenario editor.</summary>
    public void SetAllStructuresToOwnedLocally()
    {
        // Cleared first so that the local count is exactly 500; a leftover delta of -3 would show
        // 497.
        writer.ResetLocalDeltas();
        foreach (var structure in AllStructures())
        {
            // The held version stays as it is, so a later backend update or refresh can overwrite
            // this count.
            writer.SetItemCount(structure, LocallyOwnedStructureCount);
            _publishItemChanged(new InventoryItemChangedNotification(structure));
        }
    }

    /// <summary>
    /// Local deltas are kept, so a structure with a delta of -4 ends at a local count of 995.
    /// </summary>
    [CheatCommand("GetAllStructures", "Set's all structures item count to 999", CheatCategories.STRUCTURES, GameArea.Global)]
    public void GetAllStructures() => SetCounts(CheatedStructureCount, AllStructures());

    [CheatCommand("RemoveAllStructures", "Set's all structures item count to 0", CheatCategories.STRUCTURES, GameArea.Global)]
    public void RemoveAllStructures()
    {
        // Without this, a leftover delta of -4 would give a local count of -4 once the owned count
        // is 0. It takes effect before the request, so the deltas are gone even if that fails.
        writer.ResetLocalDeltas();
        SetCounts(0, AllStructures());
    }

    [CheatCommand("SetTicketCount", "Sets the current ticket count to the specified value", CheatCategories.CURRENCY, GameArea.Global)]
    public void SetTicketCount(int count) =>
        RunCheat(ChangeQuantity(count, BalancingConstants.TicketsBalancingRef), "Failed set ticket count from cheat");

    [CheatCommand("SetHardCurrency", "Set hard currency to amount", CheatCategories.CURRENCY, GameArea.Global)]
    public void SetHardCurrency(int amount) =>
        RunCheat(ChangeQuantity(amount, Currencies.HardCurrency), "Failed set hard currency count from cheat");

    [CheatCommand("SetSoftCurrency", "Set soft currency to amount", CheatCategories.CURRENCY, GameArea.Global)]
    public void SetSoftCurrency(int amount) =>
        RunCheat(ChangeQuantity(amount, Currencies.SoftCurrency), "Failed set soft currency count from cheat");

    [CheatCommand("kaching", "Add 1 000 000 Money, Diamonds, Tickets", CheatCategories.CURRENCY, GameArea.Global)]
    public string? Kaching()
    {
        if (Environment.IsScenarioEditor) return "Everything is free in the scenario editor. Use the development program.";

        var tickets = BalancingConstants.TicketsBalancingRef;
        // The target is built from the held count, and ChangeQuantity turns it back into a
        // difference: 250 held gives a target of 1,000,250 and sends 1,000,000.
        SetSoftCurrency(OwnedCount(Currencies.SoftCurrency) + KachingAmount);
        SetHardCurrency(OwnedCount(Currencies.HardCurrency) + KachingAmount);
        RunCheat(ChangeQuantity(OwnedCount(tickets) + KachingAmount, tickets), "Failed set ticket currency count from cheat");
        return null;
    }

    [CheatCommand("SetAccountValue", "Set user progress to amount", CheatCategories.ACCOUNT, GameArea.Global)]
    public void SetAccountValue(int amount) => RunCheat(ChangeQuantity(amount, AsItem(Currencies.UserProgression)));

    [CheatCommand("SetAccountLevel", "Set user account level", CheatCategories.ACCOUNT, GameArea.Global)]
    public void SetAccountLevel(int level) => ChangeLevel(level, AsItem(Currencies.UserProgression));

    /// <summary>
    /// With level 7 held the target is 8, and ChangeLevel sends a difference of 1.
    /// </summary>
    [CheatCommand("Levelup", "Levels the account up by one level", CheatCategories.ACCOUNT, GameArea.Global)]
    public void Levelup() => SetAccountLevel(OwnedLevel(AsItem(Currencies.UserProgression)) + 1);

    /// <summary>Sets the level of an item on the backend.</summary>
    public void ChangeLevel(int targetLevel, ResourceRef<ItemResource> item)
    {
        RunCheat(Send());

        async Task Send()
        {
            // The quantity carries a level difference here: level 3 held and a target of 10 sends
            // 7.
            var response = await api.ChangeLevel(new ChangeLevelRequest { ResourceChange = [Change(item, targetLevel - OwnedLevel(item))] });
            UpdateInventoryFromDto(response.InventoryUpdateDTO);
        }
    }

    private static IEnumerable<ResourceRef<ItemResource>> AllStructures() => Balancing.GetAllRefs<StructureResource>().Select(AsItem);

    /// <summary>
    /// The task is already running when it is passed in; this only observes it, so that an
    /// exception ends up in the log.
    /// </summary>
    private static void RunCheat(Task request, string failure = "") =>
        TaskRunner.Start(request, onException: exception => _logger.Error(exception, failure));

    /// <summary>
    /// Puts all items into one request. With 12 owned and a target of 999, the entry is 987.
    /// </summary>
    private void SetCounts(int count, IEnumerable<ResourceRef<ItemResource>> items) =>
        RunCheat(ApplyQuantityChangesAsync([.. items.Select(item => ChangeTo(count, item))]));

    private int OwnedLevel(ResourceRef<ItemResource> item) => _reader.TryGetItemLevel(item, out var level) ? level : 0;
}
