namespace Korvex.Engine.Ui;

/// <summary>Sends a notice to the awake components of an object and of everything below it.</summary>
internal static class Notices
{
    public static void SendBelow(SceneObject to, Hooks hook)
    {
        for (var i = 0; i < to.Components.Count; i++)
            if (to.Components[i].IsAwake) to.Components[i].Notify(hook);
        for (var i = 0; i < to.Children.Count; i++) SendBelow(to.Children[i], hook);
    }
}
