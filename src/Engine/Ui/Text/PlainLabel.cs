namespace Korvex.Engine.Ui;

/// <summary>Text that is shown as it stands, brackets and all.</summary>
public sealed class PlainLabel : Label
{
    private protected override void Read(string text, FontStyles styles, StyledText into) => Markup.ReadPlain(text, styles, into);
}
