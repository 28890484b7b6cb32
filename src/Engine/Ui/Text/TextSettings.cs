namespace Korvex.Engine.Ui;

/// <summary>What decides where letters stand, beside the text itself. Spacings are hundredths of the font size.</summary>
internal readonly record struct TextSettings(
    Font Font,
    float CharacterSpacing,
    float WordSpacing,
    float LineSpacing,
    float ParagraphSpacing,
    bool Wraps);
