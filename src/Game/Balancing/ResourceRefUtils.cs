namespace Korvex.Vantor.Utilities;

/// <summary>Casts a resource reference to another resource type, unchecked.</summary>
public static class ResourceRefUtils
{
    public static ResourceRef<TTarget> Convert<TSource, TTarget>(ResourceRef<TSource> source)
        where TSource : class, IAbstractResource
        where TTarget : class, IAbstractResource =>
        new(source.Guid);
}
