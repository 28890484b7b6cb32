namespace Korvex.Engine.Ui;

/// <summary>Children side by side, from the left.</summary>
public sealed class HorizontalLayout() : LinearLayout(0);
