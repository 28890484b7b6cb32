using Korvex.Quendel.Core;

namespace Korvex.Quendel.UI.Widgets.TextSprites;

/// <summary>The icons that texts can show between their letters.</summary>
public sealed class TextSpritesConfig : IDeepCloneable<TextSpritesConfig>
{
    private List<TextSpriteData> _textSprites = [];

    public List<TextSpriteData> TextSprites => _textSprites;

    /// <summary>Null when there is none of that name.</summary>
    public TextSpriteData? GetTextSpriteDataWithName(string name) => _textSprites.Find(sprite => sprite.TextSpriteName == name);

    public TextSpritesConfig DeepCopy() => new() { _textSprites = _textSprites.ConvertAll(static sprite => sprite.DeepCopy()) };
}
