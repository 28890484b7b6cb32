namespace Korvex.Engine.Ui;

/// <summary>A label that shows its text literally, without parsing tags.</summary>
public sealed class PlainLabel : Label
{
    private protected override void Read(string text, FontStyles styles, StyledText into) => Markup.ReadPlain(text, styles, into);
}
