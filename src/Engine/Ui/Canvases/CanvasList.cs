using System.Numerics;

namespace Korvex.Engine.Ui;

/// <summary>The enabled canvases, in draw order.</summary>
public static class CanvasList
{
    private const float ReferenceHeight = 1080;

    private static readonly HostValue<State> _state = new(static () => new State());

    /// <summary>Back to front. Includes canvases under a disabled parent, so check <see cref="Canvas.IsShown"/>.</summary>
    public static IReadOnlyList<Canvas> InDrawOrder
    {
        get
        {
            var state = _state.Value;
            if (!state.OrderDirty) return state.Canvases;
            state.OrderDirty = false;
            state.Canvases.Sort(static (a, b) => new SortKey(a).CompareTo(new SortKey(b)));
            return state.Canvases;
        }
    }

    /// <summary>Pixels per unit on a canvas with the default reference size.</summary>
    internal static float ScreenScale => EngineHost.Current.Services.Device.ScreenSize.Y / ReferenceHeight;

    internal static void Add(Canvas canvas)
    {
        _state.Value.Canvases.Add(canvas);
        MarkOrderDirty();
    }

    internal static void Remove(Canvas canvas) => _state.Value.Canvases.Remove(canvas);

    /// <summary>Subscribes a canvas to window resizes. It stays subscribed while it is disabled.</summary>
    internal static void Follow(Canvas canvas) => _state.Value.Following.Add(canvas);

    internal static void Unfollow(Canvas canvas) => _state.Value.Following.Remove(canvas);

    internal static void MarkOrderDirty() => _state.Value.OrderDirty = true;

    /// <summary>Resizes all canvases if the window size has changed since the last frame.</summary>
    internal static void FollowWindow()
    {
        var state = _state.Value;
        var size = EngineHost.Current.Services.Device.ScreenSize;
        if (size == state.ScreenSize) return;
        state.ScreenSize = size;
        for (var i = 0; i < state.Following.Count; i++) state.Following[i].Rectangle.RefreshDriven();
    }

    private sealed class State
    {
        public List<Canvas> Canvases { get; } = [];

        public List<Canvas> Following { get; } = [];

        public bool OrderDirty { get; set; }

        public Vector2 ScreenSize { get; set; }
    }
}
