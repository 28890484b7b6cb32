using Korvex.Vantor.Global.Shops.Controllers;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The shop inside a scenario.</summary>
public sealed class ScenarioShop : ControllerElement<ShopViewController>;
