namespace Korvex.Engine.Ui;

/// <summary>
/// The trees that must be laid out before the frame is drawn. A tree begins at the topmost layout from which an unbroken
/// chain of layouts leads down to what changed.
/// </summary>
internal static class LayoutQueue
{
    /// <summary>Layouts that keep changing each other stop here instead of hanging the frame.</summary>
    private const int MostRounds = 2000;

    private static readonly HostValue<State> _state = new(static () => new State());

    /// <summary>Nothing happens for an object without a rectangle, or for a component that has no object yet.</summary>
    public static void Mark(SceneObject? changed)
    {
        if (changed?.Transform is RectTransform rect) Mark(rect);
    }

    public static void Mark(RectTransform changed)
    {
        if (changed.Owner is null || changed.IsInLayoutQueue || !EngineHost.IsRunning) return;
        var state = _state.Value;
        var root = RootOf(changed);
        if (root is null || root.IsInLayoutQueue) return;
        // Sizes that a running layout gives to its own children are no news to it; trees that begin further down are.
        if (state.Running is not null && root.Owner.IsWithin(state.Running.Owner) && !IsSeparate(root, state.Running)) return;
        root.IsInLayoutQueue = true;
        state.Dirty.Add(root);
    }

    /// <summary>Lays out everything that is marked.</summary>
    public static void Run()
    {
        var state = _state.Value;
        if (state.Running is not null) return;
        for (var i = 0; i < state.Dirty.Count; i++)
        {
            var root = state.Dirty[i];
            root.IsInLayoutQueue = false;
            if (i > MostRounds)
            {
                EngineLog.Warning("Layouts keep changing each other.", root);
                continue;
            }

            if (root.IsDestroyed || root.IsDoomed || !root.Owner.IsActiveInHierarchy) continue;
            state.Running = root;
            try
            {
                LayoutPass.Run(root);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, root);
            }
            finally
            {
                state.Running = null;
            }
        }

        state.Dirty.Clear();
    }

    private static RectTransform? RootOf(RectTransform changed)
    {
        var root = changed;
        while (LayoutPass.PlacedBy(root) is { } above) root = above;
        return !ReferenceEquals(root, changed) || LayoutPass.HasLayout(changed) ? root : null;
    }

    private static bool IsSeparate(RectTransform root, RectTransform running) =>
        !ReferenceEquals(root, running) && LayoutPass.PlacedBy(root) is null;

    private sealed class State
    {
        public List<RectTransform> Dirty { get; } = [];

        public RectTransform? Running { get; set; }
    }
}
