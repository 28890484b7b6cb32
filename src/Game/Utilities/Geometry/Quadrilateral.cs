/*
 * Holds four corners, two normals per edge and the x and z bounds, all set at construction.
 * CreateRectangle derives corners and normals from a centre, a rotation and two sizes, and the
 * constructor works out the bounds. The instance Normalize also goes through the constructor, so
 * the new bounds match the moved corners. GetPercentage and GetXZPercentalPos convert between
 * positions and fractions of those bounds, not of the possibly rotated shape. Equality and hashing
 * look at the corners alone.
 */
namespace Korvex.Vantor.Utilities.DataStructures;

/// <summary>
/// A four-cornered ground footprint with outward edge normals: top is local +z, right is local +x. Compared by corners.
/// </summary>
public readonly struct Quadrilateral : IEquatable<Quadrilateral>
{
    public readonly Vector3 BottomLeft;
    public readonly Vector3 BottomRight;
    public readonly Vector3 TopLeft;
    public readonly Vector3 TopRight;

    /// <summary>
    /// The first word names the edge, the second the end of it; CreateRectangle gives both ends the
    /// same direction. Normals are stored as passed, neither checked nor derived from the corners,
    /// and Normalize copies them unchanged.
    /// </summary>
    public readonly Vector3 TopLeftNormal;
    public readonly Vector3 TopRightNormal;
    public readonly Vector3 LeftTopNormal;
    public readonly Vector3 LeftBottomNormal;
    public readonly Vector3 BottomLeftNormal;
    public readonly Vector3 BottomRightNormal;
    public readonly Vector3 RightTopNormal;
    public readonly Vector3 RightBottomNormal;

    /// <summary>
    /// Bounds along the world axes, so a rotated footprint may fill only part of them.
    /// GetPercentage divides by both extents, which must therefore not be zero. With x from 8 to
    /// 12, x = 9 gives 0.25 and x = 13 gives 1.25, as nothing is clamped.
    /// </summary>
    public readonly float MaxX;
    public readonly float MinX;
    public readonly float MaxZ;
    public readonly float MinZ;

    /// <summary>
    /// Corners come row by row, bottom before top and left before right. The arguments share one
    /// type, so the compiler cannot catch a swapped pair.
    /// </summary>
    public Quadrilateral(
        Vector3 bottomLeft, Vector3 bottomRight, Vector3 topLeft, Vector3 topRight,
        Vector3 topLeftNormal, Vector3 topRightNormal, Vector3 leftTopNormal, Vector3 leftBottomNormal,
        Vector3 bottomLeftNormal, Vector3 bottomRightNormal, Vector3 rightTopNormal, Vector3 rightBottomNormal)
    {
        BottomLeft = bottomLeft;
        BottomRight = bottomRight;
        TopLeft = topLeft;
        TopRight = topRight;
        TopLeftNormal = topLeftNormal;
        TopRightNormal = topRightNormal;
        LeftTopNormal = leftTopNormal;
        LeftBottomNormal = leftBottomNormal;
        BottomLeftNormal = bottomLeftNormal;
        BottomRightNormal = bottomRightNormal;
        RightTopNormal = rightTopNormal;
        RightBottomNormal = rightBottomNormal;
        MaxX = MathfUtils.Max(bottomLeft.X, bottomRight.X, topLeft.X, topRight.X);
        MinX = MathfUtils.Min(bottomLeft.X, bottomRight.X, topLeft.X, topRight.X);
        MaxZ = MathfUtils.Max(bottomLeft.Z, bottomRight.Z, topLeft.Z, topRight.Z);
        MinZ = MathfUtils.Min(bottomLeft.Z, bottomRight.Z, topLeft.Z, topRight.Z);
    }

    /// <summary>
    /// In these 2D forms Y holds the world z, and the height is dropped.
    /// </summary>
    public Vector2 BottomLeftVec2 => BottomLeft.ToXz();

    public Vector2 BottomRightVec2 => BottomRight.ToXz();

    public Vector2 TopLeftVec2 => TopLeft.ToXz();

    public Vector2 TopRightVec2 => TopRight.ToXz();

    /// <summary>
    /// The mean of the corners; for a rectangle from CreateRectangle this is the given position
    /// again, up to rounding.
    /// </summary>
    public Vector3 Center => (BottomRight + BottomLeft + TopLeft + TopRight) / 4;

    public static bool operator ==(Quadrilateral left, Quadrilateral right) => left.Equals(right);

    public static bool operator !=(Quadrilateral left, Quadrilateral right) => !left.Equals(right);

    public static Quadrilateral CreateRectangle(Vector3 pos, Quaternion rotation, float xSize, float zSize)
    {
        var forward = Vector3.Transform(Vectors.Forward, rotation);
        var right = Vector3.Transform(Vectors.Right, rotation);
        var halfX = xSize * 0.5f;
        var halfZ = zSize * 0.5f;
        // Half sizes, because pos is the centre: at (10, 0, 5) without rotation, sizes 4 and 2
        // give bottom left (8, 0, 4) and top right (12, 0, 6).
        return new Quadrilateral(
            pos - right * halfX - forward * halfZ,
            pos + right * halfX - forward * halfZ,
            pos - right * halfX + forward * halfZ,
            pos + right * halfX + forward * halfZ,
            forward, forward, -right, -right, -forward, -forward, right, right);
    }

    /// <param name="position">A world position.</param>
    /// <param name="xOrigin">Becomes x = 0.</param>
    /// <param name="yOrigin">Becomes z = 0, despite its name.</param>
    /// <param name="xTransform">Scales x.</param>
    /// <param name="zTransform">Scales z.</param>
    public static Vector3 Normalize(Vector3 position, float xOrigin, float yOrigin, float xTransform, float zTransform) =>
        new((position.X - xOrigin) * xTransform, position.Y, (position.Z - yOrigin) * zTransform);

    /// <summary>
    /// Scales the height too. Factor 1 changes nothing, 0 yields the centre, and 2 moves x = 12
    /// around a centre at x = 10 to 14.
    /// </summary>
    public static Vector3 ScaleAroundCenter(Vector3 vector3, float factor, Vector3 center) => (vector3 - center) * factor + center;

    /// <inheritdoc cref="Normalize(Vector3, float, float, float, float)"/>
    public Quadrilateral Normalize(float xOrigin, float yOrigin, float xTransform, float zTransform) => new(
        Normalize(BottomLeft, xOrigin, yOrigin, xTransform, zTransform),
        Normalize(BottomRight, xOrigin, yOrigin, xTransform, zTransform),
        Normalize(TopLeft, xOrigin, yOrigin, xTransform, zTransform),
        Normalize(TopRight, xOrigin, yOrigin, xTransform, zTransform),
        TopLeftNormal, TopRightNormal, LeftTopNormal, LeftBottomNormal,
        BottomLeftNormal, BottomRightNormal, RightTopNormal, RightBottomNormal);

    /// <summary>Converts a position to fractions of the bounds, measured from the minimum x and z.</summary>
    public (float X, float Z) GetPercentage(float x, float z) => ((x - MinX) / (MaxX - MinX), (z - MinZ) / (MaxZ - MinZ));

    /// <summary>Converts fractions of the bounds to a position.</summary>
    public (float X, float Z) GetXZPercentalPos(float xPercentage, float zPercentage) =>
        (MinX + (MaxX - MinX) * xPercentage, MinZ + (MaxZ - MinZ) * zPercentage);

    /// <summary>Draws its edges for one frame.</summary>
    public void DebugDrawCorners(Color color)
    {
        DebugLines.Draw(BottomLeft, TopLeft, color);
        DebugLines.Draw(BottomLeft, BottomRight, color);
        DebugLines.Draw(BottomRight, TopRight, color);
        DebugLines.Draw(TopLeft, TopRight, color);
    }

    /// <summary>
    /// Exact and corner by corner: the same rectangle turned by 180 degrees has its corners under
    /// other names and is not equal.
    /// </summary>
    public bool Equals(Quadrilateral other) =>
        BottomLeft.Equals(other.BottomLeft) && BottomRight.Equals(other.BottomRight) &&
        TopLeft.Equals(other.TopLeft) && TopRight.Equals(other.TopRight);

    public override bool Equals(object? obj) => obj is Quadrilateral other && Equals(other);

    /// <summary>
    /// Uses the same four corners as Equals, so that equal values hash alike; adding the normals
    /// would break that. The multiplications make corner order count, and their overflow simply
    /// wraps.
    /// </summary>
    public override int GetHashCode()
    {
        unchecked
        {
            var hash = BottomLeft.GetHashCode();
            hash = (hash * 397) ^ BottomRight.GetHashCode();
            hash = (hash * 397) ^ TopLeft.GetHashCode();
            return (hash * 397) ^ TopRight.GetHashCode();
        }
    }
}
