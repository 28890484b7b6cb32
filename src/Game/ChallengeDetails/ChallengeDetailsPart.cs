using Korvex.Vantor.Global.Loca.Data;

namespace Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements;

/// <summary>Base of the parts that <c>ChallengeDetailsPopupController</c> shows or hides by the challenge's phase.</summary>
public abstract class ChallengeDetailsPart : Component
{
    protected LocaDataReader Texts => field ??= DataReaders.Cache.Require<LocaDataReader>();

    public void Hide() => Owner.SetActive(false);

    protected static void DestroyChildren(SceneObject container)
    {
        foreach (var child in container.Children.ToArray())
        {
            // Destruction is deferred; inactive, the row leaves the layout at once.
            child.SetActive(false);
            Destroy(child);
        }
    }
}
