namespace Korvex.Engine.Ui;

/// <summary>Broadcasts a hook to the awake components of an object and its descendants.</summary>
internal static class HookBroadcast
{
    public static void ToSubtree(SceneObject to, Hooks hook)
    {
        for (var i = 0; i < to.Components.Count; i++)
            if (to.Components[i].IsAwake) to.Components[i].Notify(hook);
        for (var i = 0; i < to.Children.Count; i++) ToSubtree(to.Children[i], hook);
    }
}
