#pragma warning disable CA1050 // Screens of many namespaces subscribe to it.

/// <summary>The main menu is about to show another tab. Published with data on the Meta bus.</summary>
/// <param name="SubstateIndexToChangeTo">The substate of the main menu.</param>
/// <param name="ScrolledUp">True when the tab is above the current one; null for a switch without animation.</param>
public readonly record struct MainSubstateWillChangeNotification(int SubstateIndexToChangeTo, bool? ScrolledUp) : INotification;
