using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Core.Structures.InputHandling;

/// <summary>Tests whether a screen position is over the build menu, which is recognised by its tag.</summary>
public sealed class BuildMenuHitTest
{
    private readonly List<UiHit> _hits = [];

    public bool Contains(Vector2 screenPosition)
    {
        EventSystem.Current.CollectHits(screenPosition, _hits);
        foreach (var hit in _hits)
        {
            for (var candidate = hit.Object; candidate is not null; candidate = candidate.Parent)
            {
                if (candidate.Tag == SceneObjectTagUtils.BuildInventory) return true;
            }
        }

        return false;
    }
}
