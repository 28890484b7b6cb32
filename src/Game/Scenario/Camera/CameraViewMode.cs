namespace Korvex.Vantor.Core.Cameras.Data;

/// <summary>The two ways to see a scenario: looking at the finished design, or building.</summary>
public enum CameraViewMode
{
    /// <summary>A fixed view of the whole design.</summary>
    Diorama = 0,

    /// <summary>The player-controlled building camera.</summary>
    Build = 1,
}
