using Nimbral.Common.Balancing.Model;

namespace Korvex.Vantor.Utilities;

/// <summary>Names the same resource as one of another class; whether it is one, nobody checks.</summary>
public static class ResourceRefUtils
{
    public static ResourceRef<TTarget> Convert<TSource, TTarget>(ResourceRef<TSource> source)
        where TSource : class, IAbstractResource
        where TTarget : class, IAbstractResource =>
        new(source.Guid);
}
