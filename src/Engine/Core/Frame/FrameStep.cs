namespace Korvex.Engine;

/// <summary>
/// The phases of a frame in which engine subsystems run, in order. Updates, routines, continuations and destruction run between
/// them.
/// </summary>
public enum FrameStep
{
    /// <summary>Reads input devices, hit-tests the UI and sends pointer events.</summary>
    Pointer,

    /// <summary>Touch callbacks, after the UI has handled the same press.</summary>
    Touch,

    /// <summary>Completion events of asset loads and web requests.</summary>
    Completions,

    Animation,

    Entities,

    Layout,

    Meshes,

    /// <summary>Determines what each camera draws.</summary>
    Cameras,

    /// <summary>The desktop host renders; empty when headless.</summary>
    Draw,

    /// <summary>Runs last; saves changed preferences.</summary>
    End,
}
