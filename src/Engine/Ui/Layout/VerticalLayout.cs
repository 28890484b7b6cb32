namespace Korvex.Engine.Ui;

/// <summary>Children one below the other, from the top.</summary>
public sealed class VerticalLayout() : LinearLayout(1);
