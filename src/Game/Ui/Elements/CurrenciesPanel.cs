using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.UI.Displays.ItemDisplays;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Persistence.DataAccess;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The purse: the player's currencies at the top right of most screens.</summary>
public sealed class CurrenciesPanel : UiElement
{
    /// <summary>Set by the state that populated the purse last.</summary>
    public GameArea CurrentGameArea { get; private set; } = GameArea.Meta;

    public void SetGameArea(GameArea gameArea) => CurrentGameArea = gameArea;

    /// <summary>A popup gets a purse of its own, created after the area has initialized its scene objects.</summary>
    public override void PreShow()
    {
        // The interface test scene has no inventory.
        if (DataReaders.Cache.Find<IInventoryDataReader>() is null) return;
        foreach (var display in GetComponentsInChildren<CurrencyDisplay>(includeInactive: true)) display.Initialize();
    }
}
