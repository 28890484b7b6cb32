using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>A range of characters in one style. A sprite is a run of one character.</summary>
internal readonly record struct TextRun(int Start, int End, TextRunStyle Style, SvgSprite? Sprite = null);

/// <summary>The style of a run, from tags and flags. A null colour means the label's own.</summary>
internal readonly record struct TextRunStyle(FontStyles Flags, float Scale, Color? Color, int Link);
