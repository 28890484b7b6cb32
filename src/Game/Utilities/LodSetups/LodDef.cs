namespace Korvex.Utilities.LodSetups;

/// <summary>The limit of one level of detail. Not used by the game.</summary>
public sealed class LodDef
{
    /// <summary>Label of a level with no distance limit.</summary>
    public const string DISTANCE = "Infinity";

    public float Distance;

    /// <summary>True for the last level before culling.</summary>
    public bool LastNonCulledEntry;

    public int Index;

    public string LabelText => FormattableString.Invariant($"LOD {Index} End");
}
