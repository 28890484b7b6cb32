namespace Korvex.Utilities.Scenario.Roads;

/// <summary>An arm of a junction: its heading in radians from +z towards +x, and the distance of its anchor from the centre.</summary>
public record struct DirectionAngle
{
    public DirectionAngle(float angle, float distance = 1f)
    {
        Angle = angle;
        Distance = distance;
    }

    /// <param name="direction">World x and z.</param>
    public DirectionAngle(Vector2 direction)
        : this(MathF.Atan2(direction.X, direction.Y), direction.Length())
    {
    }

    /// <summary>Heading 0 at a distance of 1.</summary>
    public static DirectionAngle Zero => new(0f);

    public float Sin { get; private set; }

    public float Cos { get; private set; }

    public float Angle
    {
        readonly get;
        set
        {
            field = value;
            (Sin, Cos) = MathF.SinCos(value);
        }
    }

    public float Distance { get; set; }

    /// <summary>The unit vector along the arm.</summary>
    public readonly Vector3 Forward => new(Sin, 0f, Cos);

    public readonly Vector3 AsAnchor => Forward * Distance;

    /// <summary>Maps +z onto the arm and the origin onto its anchor.</summary>
    public readonly Matrix4x4 Matrix => Matrix4x4.CreateRotationY(Angle) * Matrix4x4.CreateTranslation(AsAnchor);

    /// <summary>The signed turn from a to b, in (-π, π].</summary>
    public static float AngleBetween(float a, float b)
    {
        var turn = Wrap(Wrap(b) - Wrap(a));
        return turn > MathF.PI ? turn - MathF.Tau : turn;
    }

    /// <summary>The distance along arm a at which two lines meet that run beside the arms at the given widths.</summary>
    public static float GetDistanceForNeighbour((float Angle, float Width) a, (float Angle, float Width) b)
    {
        var (sin, cos) = MathF.SinCos(AngleBetween(a.Angle, b.Angle));
        return MathF.Abs((a.Width * cos + b.Width) / sin);
    }

    /// <inheritdoc cref="AngleBetween(float, float)"/>
    public readonly float AngleBetween(DirectionAngle other) => AngleBetween(Angle, other.Angle);

    public override readonly int GetHashCode() => Bits(Sin) ^ Bits(Cos) ^ Bits(Angle) ^ Bits(Distance);

    private static float Wrap(float angle) => angle - MathF.Tau * MathF.Floor(angle / MathF.Tau);

    private static int Bits(float value) => value == 0f ? 0 : BitConverter.SingleToInt32Bits(value);
}
