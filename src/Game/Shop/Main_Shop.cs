using Korvex.Vantor.Global.Shops.Controllers;

namespace Korvex.Quendel.UI.UiSystem.UiElements;

/// <summary>The shop tab of the main menu.</summary>
public sealed class Main_Shop : ControllerElement<ShopController>;
