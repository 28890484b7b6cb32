namespace Korvex.Engine;

/// <summary>
/// The places in a frame at which parts of the engine do their work, in order. Updates, routines, continuations and
/// destruction have their own places between these.
/// </summary>
public enum FrameStep
{
    /// <summary>Reads the devices, collects the hits of the frame, sends canvas pointer events.</summary>
    Pointer,

    /// <summary>Finger callbacks, after the canvas has seen the same press.</summary>
    Touch,

    /// <summary>Completion events of asset loads and web requests.</summary>
    Completions,

    Animation,

    Entities,

    Layout,

    Meshes,

    /// <summary>Decides per camera what is drawn.</summary>
    Cameras,

    /// <summary>The host outside draws; nothing is here without a window.</summary>
    Draw,

    /// <summary>After everything else; changed preferences are written here.</summary>
    End,
}
