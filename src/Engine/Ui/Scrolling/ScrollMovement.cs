namespace Korvex.Engine.Ui;

/// <summary>What happens at the ends of scrolled content.</summary>
public enum ScrollMovement
{
    /// <summary>The content can be overscrolled and springs back.</summary>
    Elastic,

    /// <summary>The content stops at its ends.</summary>
    Clamped,
}
