using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>Characters in one style. A sprite stands as a run of one character.</summary>
internal readonly record struct TextRun(int Start, int End, TextRunStyle Style, SvgSprite? Sprite = null);

/// <summary>What tags and flags say about characters; the colour is null where the label's own holds.</summary>
internal readonly record struct TextRunStyle(FontStyles Flags, float Scale, Color? Color, int Link);
