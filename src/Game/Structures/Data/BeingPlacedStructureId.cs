namespace Korvex.Vantor.Core.Structures.Data;

/// <summary>Identifies the temporary record of a structure that is being placed.</summary>
public readonly record struct BeingPlacedStructureId(int Index)
{
    public static readonly BeingPlacedStructureId INVALID = new(-1);

    public override int GetHashCode() => Index;

    public override string ToString() => this == INVALID ? "INVALID" : $"Index: {Index}";
}
