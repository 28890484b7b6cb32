using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.Widgets;

/// <summary>Lets authored events swap the sprite of the image on its object by index.</summary>
[SingleOnObject]
public sealed class SpriteSwitcher : Component
{
    [Authored] private Sprite[] _selectedSprites = [];
    private Image? _image;

    /// <summary>An index outside the array changes nothing.</summary>
    public void SwitchImage(int index)
    {
        if (index >= 0 && index < _selectedSprites.Length) _image?.Sprite = _selectedSprites[index];
    }

    protected override void OnCreated() => _image = GetComponent<Image>();
}
