/*
 * Sorts references to tags like the tags themselves: Compare resolves both with GetNull and leaves
 * the decision to AbstractTagResourceOrderComparer, where a null result comes first.
 */
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Vantor.Utilities.Comparers;

/// <inheritdoc cref="AbstractTagResourceOrderComparer"/>
public sealed class AbstractTagResourceRefOrderComparer<TTagResource> : IComparer<ResourceRef<TTagResource>>
    where TTagResource : AbstractTagResource
{
    private readonly AbstractTagResourceOrderComparer _resourceOrderComparer = new();

    public int Compare(ResourceRef<TTagResource> first, ResourceRef<TTagResource> second) =>
        _resourceOrderComparer.Compare(first.GetNull(), second.GetNull());
}
