/*
 * Makes a switcher alternate between two colours at one of its positions. OnStarted activates that
 * position, then Swap remembers the active position and its colour name and writes the two colours
 * in turn for as long as the routine runs.
 */
using System.Collections;
using Korvex.Engine;

namespace Korvex.Quendel.ColorManager;

/// <summary>Demonstrates a switcher by swapping one of its colours back and forth.</summary>
public sealed class ColorBindingSwitcherSwapTest : Component
{
    private const float Interval = 2;

    [Authored] private ColorBindingSwitcher _colorBindingSwitcher = null!;
    [Authored] private string _colorToSwapTo = "";
    [Authored] private int _indexToSwap;

    protected override void OnStarted()
    {
        _colorBindingSwitcher.SwitchBinding(_indexToSwap);
        StartRoutine(Swap());
    }

    private IEnumerator Swap()
    {
        var index = _colorBindingSwitcher.GetActiveColorIndex();
        // Read before the loop, because SetColorAtIndex overwrites the list entry that held this
        // colour.
        var color = _colorBindingSwitcher.GetCurrentSelectedColor() ?? "";
        var pause = Wait.Seconds(Interval);
        while (true)
        {
            // The first write repeats the remembered colour, so the first swap comes after two
            // pauses, at about 4 seconds.
            yield return pause;
            _colorBindingSwitcher.SetColorAtIndex(color, index);
            yield return pause;
            _colorBindingSwitcher.SetColorAtIndex(_colorToSwapTo, _indexToSwap);
        }
    }
}
