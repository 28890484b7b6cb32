using Korvex.Vantor.Global.Shops.Controllers;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The shop for players who run out of currency while building.</summary>
public sealed class ScenarioShop : ControllerElement<ShopViewController>;
