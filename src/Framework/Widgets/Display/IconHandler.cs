using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>Whether an icon keeps the size of its image or takes that of its sprite.</summary>
public enum SizeBehaviour : byte
{
    Image = 0,
    Sprite = 1,
}

/// <summary>Finds an icon by trying name patterns in order, and puts it on an image.</summary>
public sealed class IconHandler : Component
{
    private const string NameTag = "{name}";

    [Authored] private SizeBehaviour _sizeBehaviour;
    [Authored] private List<string> _relocationPatterns = [];
    private Image? _internalImage;

    /// <summary>Tries the patterns and then the bare name.</summary>
    public Sprite? GetSprite(string? assetName, Func<string, EngineObject?>? getter)
    {
        if (string.IsNullOrEmpty(assetName) || getter is null) return null;
        foreach (var pattern in _relocationPatterns)
            if (getter(pattern.Replace(NameTag, assetName)) is Sprite { IsDestroyed: false } sprite)
                return sprite;
        return getter(assetName) as Sprite;
    }

    /// <summary>
    /// Tries the patterns with a getter that may call back asynchronously. The bare name is tried only when there are no
    /// patterns.
    /// </summary>
    public void SetIcon(string spriteName, Action<string, Action<EngineObject?>>? getter, Image? image = null)
    {
        if (getter is not null) SetIcon(spriteName, 0, getter, image);
    }

    public void SetIcon(string spriteName, int patternIndex, Action<string, Action<EngineObject?>> getter, Image? image = null)
    {
        if (_relocationPatterns.Count == 0)
        {
            getter(spriteName, result => SetIcon(result as Sprite, image));
            return;
        }

        if (patternIndex < 0 || patternIndex >= _relocationPatterns.Count) return;
        getter(_relocationPatterns[patternIndex].Replace(NameTag, spriteName), result =>
        {
            if (IsMissing(result)) SetIcon(spriteName, patternIndex + 1, getter, image);
            else SetIcon(result as Sprite, image);
        });
    }

    /// <summary>Without an image it uses the one on its object or below it.</summary>
    public void SetIcon(Sprite? sprite, Image? image = null)
    {
        if (IsDestroyed) return;
        image ??= _internalImage ??= GetComponentInChildren<Image>(includeInactive: true);
        if (image is null)
        {
            QuendelLogger.Instance.Error("[IconHandler] {0} has no image and none was passed.", Name);
            return;
        }

        if (sprite is null)
        {
            QuendelLogger.Instance.Error("[IconHandler] The sprite for {0} is null.", Name);
            return;
        }

        image.Sprite = sprite;
        if (_sizeBehaviour == SizeBehaviour.Sprite) TakeSize(sprite);
    }

    private void TakeSize(Sprite sprite)
    {
        if (Transform is not RectTransform rect)
        {
            QuendelLogger.Instance.Error("[IconHandler] The transform of {0} is not a RectTransform.", Name);
            return;
        }

        rect.SetSize(sprite.Size);
        if (GetComponent<LayoutElement>() is not { } element) return;
        element.PreferredWidth = sprite.Size.X;
        element.PreferredHeight = sprite.Size.Y;
        Layouts.RebuildNow(rect);
    }
}
