namespace Korvex.Engine.Ui;

/// <summary>The area around a popup, where a click closes it. It ignores the rest of the double click that opened the popup.</summary>
public sealed class DismissArea : Button
{
    public override void OnPointerClick(PointerEvent e)
    {
        if (!e.IsDoubleClick) base.OnPointerClick(e);
    }
}
