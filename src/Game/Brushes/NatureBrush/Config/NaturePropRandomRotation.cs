/*
 * Holds the rotation settings of a prop as plain values: one overall switch, then a switch and a
 * minimum and maximum for each axis.
 */
namespace Korvex.Vantor.Core.Brushing.NatureBrush.Config;

/// <summary>The ranges, in degrees per axis, from which a prop's rotation is drawn.</summary>
public interface INaturePropRandomRotation
{
    bool RandomRotation { get; }

    bool ActiveXRotation { get; }

    float MinXRotation { get; }

    float MaxXRotation { get; }

    bool ActiveYRotation { get; }

    float MinYRotation { get; }

    float MaxYRotation { get; }

    bool ActiveZRotation { get; }

    float MinZRotation { get; }

    float MaxZRotation { get; }
}

/// <inheritdoc/>
public sealed class NaturePropRandomRotation : INaturePropRandomRotation
{
    public bool RandomRotation { get; set; }

    public bool ActiveXRotation { get; set; }

    public float MinXRotation { get; set; }

    public float MaxXRotation { get; set; }

    /// <summary>
    /// Y is the one axis enabled by default, but its limits both start at 0 and RandomRotation
    /// starts false, so a new instance describes no rotation until these are set.
    /// </summary>
    public bool ActiveYRotation { get; set; } = true;

    public float MinYRotation { get; set; }

    public float MaxYRotation { get; set; }

    public bool ActiveZRotation { get; set; }

    public float MinZRotation { get; set; }

    public float MaxZRotation { get; set; }
}
