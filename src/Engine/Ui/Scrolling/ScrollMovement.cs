namespace Korvex.Engine.Ui;

/// <summary>What happens at the ends of scrolled content.</summary>
public enum ScrollMovement
{
    /// <summary>It can be pulled past an end and springs back.</summary>
    Elastic,

    /// <summary>It stops there.</summary>
    Clamped,
}
