using System.Reflection;

namespace Korvex.Engine.Entities;

/// <summary>Assigns each component type a process-wide index, so that a world finds its stores without a dictionary.</summary>
internal static class ComponentType
{
    private static readonly MethodInfo _storeOf =
        typeof(ComponentType).GetMethod(nameof(StoreOf), 1, BindingFlags.NonPublic | BindingFlags.Static, [typeof(EntityWorld)])!;

    private static int _count;

    public static int Next() => Interlocked.Increment(ref _count) - 1;

    /// <summary>For queries, whose types are known only at run time.</summary>
    public static IComponentStore StoreOf(EntityWorld world, Type type) =>
        (IComponentStore)_storeOf.MakeGenericMethod(type).Invoke(null, [world])!;

    private static IComponentStore StoreOf<T>(EntityWorld world) => world.Store<T>();
}

/// <summary>The index of one component type.</summary>
internal static class ComponentType<T>
{
    public static readonly int Index = ComponentType.Next();
}
