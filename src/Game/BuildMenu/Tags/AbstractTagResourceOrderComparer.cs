/*
 * Compares tags by their Order number alone, so equal numbers tie.
 */
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Utilities.Comparers;

/// <summary>Sorts tags by their order; nulls come first.</summary>
public sealed class AbstractTagResourceOrderComparer : IComparer<AbstractTagResource?>
{
    /// <summary>
    /// Null against a tag gives false.CompareTo(true), which is -1; two nulls tie.
    /// </summary>
    public int Compare(AbstractTagResource? first, AbstractTagResource? second) =>
        first is null || second is null
            ? (first is not null).CompareTo(second is not null)
            : first.Order.CompareTo(second.Order);
}
