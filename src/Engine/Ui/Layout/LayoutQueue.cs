namespace Korvex.Engine.Ui;

/// <summary>
/// The trees that must be laid out before the frame is drawn. A tree's root is the topmost ancestor connected to the changed
/// object by an unbroken chain of layout groups.
/// </summary>
internal static class LayoutQueue
{
    /// <summary>Stops layouts that keep invalidating each other from hanging the frame.</summary>
    private const int MaxIterations = 2000;

    private static readonly HostValue<State> _state = new(static () => new State());

    /// <summary>Ignores null and objects without a RectTransform.</summary>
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
        // Ignore changes that the running layout makes to its own children, unless they affect a separate tree further down.
        if (state.Running is not null && root.Owner.IsWithin(state.Running.Owner) && !IsSeparate(root, state.Running)) return;
        root.IsInLayoutQueue = true;
        state.Dirty.Add(root);
    }

    /// <summary>Lays out all dirty trees.</summary>
    public static void Run()
    {
        var state = _state.Value;
        if (state.Running is not null) return;
        for (var i = 0; i < state.Dirty.Count; i++)
        {
            var root = state.Dirty[i];
            root.IsInLayoutQueue = false;
            if (i > MaxIterations)
            {
                EngineLog.Warning("Layouts keep invalidating each other.", root);
                continue;
            }

            if (root.IsDestroyed || root.IsPendingDestroy || !root.Owner.IsActiveInHierarchy) continue;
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
