using Korvex.Quendel.Core;

namespace Korvex.Quendel.UI.Widgets.TextSprites;

/// <summary>An inline sprite in a text.</summary>
public sealed class TextSpriteData : IDeepCloneable<TextSpriteData>
{
    private string _textSpriteName = "";
    private string _richTextTag = "";

    public TextSpriteData()
    {
    }

    public TextSpriteData(string textSpriteName) => _textSpriteName = textSpriteName;

    public string TextSpriteName => _textSpriteName;

    /// <summary>The rich text tag that displays it.</summary>
    public string RichTextTag { get => _richTextTag; set => _richTextTag = value; }

    public TextSpriteData DeepCopy() => new(_textSpriteName) { _richTextTag = _richTextTag };
}
