namespace Korvex.Vantor.Core.Cameras.Data;

/// <summary>The camera view mode.</summary>
public enum CameraViewMode
{
    /// <summary>A fixed view of the whole design.</summary>
    Diorama = 0,

    /// <summary>The player-controlled building camera.</summary>
    Build = 1,
}
