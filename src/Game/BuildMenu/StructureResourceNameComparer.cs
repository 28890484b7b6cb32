/*
 * Compares structures by the ordinal value of their names, so "B" sorts before "a".
 */
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.Utilities.Comparers;

/// <summary>Sorts structures by name; nulls come first.</summary>
public sealed class StructureResourceNameComparer : IComparer<StructureResource?>
{
    /// <summary>
    /// Null against a structure gives false.CompareTo(true), which is -1; two nulls tie.
    /// </summary>
    public int Compare(StructureResource? first, StructureResource? second) =>
        first is null || second is null
            ? (first is not null).CompareTo(second is not null)
            : string.CompareOrdinal(first.Name, second.Name);
}
