namespace Korvex.Vantor.Core.Structures.Snapping.ECS.Jobs.Data;

/// <summary>The two passes of the search in a line collection.</summary>
public enum SnappingType
{
    /// <summary>One candidate at the centre of each line.</summary>
    Vague = 0,

    /// <summary>Candidates at fixed steps along each line.</summary>
    Precise = 1,
}

/// <summary>A snap line of the job. Its id is its index in the job's line list.</summary>
public readonly record struct Line(Vector3 From, Vector3 To, Vector3 FromNormal, Vector3 ToNormal, int Id, int CollectionId)
{
    public Vector3 Center => (From + To) / 2;

    public Line RotateAround(Vector3 pivot, Quaternion rotation) => this with
    {
        From = pivot + Vector3.Transform(From - pivot, rotation),
        To = pivot + Vector3.Transform(To - pivot, rotation),
        FromNormal = Vector3.Transform(FromNormal, rotation),
        ToNormal = Vector3.Transform(ToNormal, rotation),
    };
}

/// <summary>The ranges of one collection in the job's lists of lines and bounding boxes.</summary>
public readonly record struct LineCollection(
    int Id, int FromLineInclusive, int ToLineExclusive, int FromBoundingBoxInclusive, int ToBoundingBoxExclusive, float WeightMultiplier);

/// <summary>A candidate that has not been tested for collisions yet.</summary>
public readonly record struct PotentialSnapPosition(
    Vector3 Position, int LineIndex, int CollectionId, Vector3 LineSnapNormal, Vector3 LineSnapPosition, float LinePercentage)
{
    /// <summary>The structure's front faces the line.</summary>
    public Quaternion Rotation => Rotations.Look(-LineSnapNormal);
}

/// <summary>A collision-free placement. The smaller its weight, the better.</summary>
public readonly record struct SnappingPosition(
    Vector3 Position, Quaternion Rotation, float Weight, int LineIndex, int CollectionId, int CollectionLineOffset,
    Vector3 LineSnapNormal, Vector3 LineSnapPosition, float LinePercentage)
{
    public static readonly SnappingPosition INVALID = new(Vector3.Zero, Quaternion.Identity, -1, -1, -1, -1, Vector3.Zero, Vector3.Zero, -1);

    public bool IsValidSnap => Weight > 0;
}
