using Korvex.Engine;

namespace Korvex.Quendel.DevCon;

internal static class SceneObjectExtensions
{
    /// <summary>Also deactivates them, so that layouts close the gap before the deferred destruction.</summary>
    public static void DestroyChildren(this SceneObject parent, SceneObject? except = null)
    {
        foreach (var child in parent.Children.Where(child => child != except).ToList())
        {
            child.SetActive(false);
            EngineObject.Destroy(child);
        }
    }
}
