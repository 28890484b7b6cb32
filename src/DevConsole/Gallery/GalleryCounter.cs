using Korvex.Engine;
using Korvex.Quendel.UI.TextTools;

namespace Korvex.Quendel.DevCon.Gallery;

/// <summary>Shows a number that authored events set or count up, through the format handler on its object.</summary>
public sealed class GalleryCounter : Component
{
    [Authored] private TextFormatHandler _text = null!;
    private int _count;

    public void Count() => Show(_count + 1);

    public void Show(int count)
    {
        _count = count;
        _text.SetFormattedText($"{count}");
    }

    protected override void OnStarted() => Show(_count);
}
