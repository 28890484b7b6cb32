namespace Korvex.Engine.Ui;

/// <summary>The settings that affect text layout. Spacings are in hundredths of the font size.</summary>
internal readonly record struct TextSettings(
    Font Font,
    float CharacterSpacing,
    float WordSpacing,
    float LineSpacing,
    float ParagraphSpacing,
    bool Wraps);
