namespace Korvex.Engine.Ui;

/// <summary>Arranges children from top to bottom.</summary>
public sealed class VerticalLayout() : LinearLayout(1);
