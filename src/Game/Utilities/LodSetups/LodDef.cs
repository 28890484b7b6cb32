namespace Korvex.Utilities.LodSetups;

/// <summary>Where one level of detail ends.</summary>
public sealed class LodDef
{
    /// <summary>Text of a level that never ends.</summary>
    public const string DISTANCE = "Infinity";

    public float Distance;

    /// <summary>The last level drawn before nothing is.</summary>
    public bool LastNonCulledEntry;

    public int Index;

    public string LabelText => FormattableString.Invariant($"LOD {Index} End");
}
