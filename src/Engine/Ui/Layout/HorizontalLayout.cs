namespace Korvex.Engine.Ui;

/// <summary>Arranges children from left to right.</summary>
public sealed class HorizontalLayout() : LinearLayout(0);
