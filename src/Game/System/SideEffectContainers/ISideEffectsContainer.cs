namespace Korvex.Vantor.System.SideEffectContainers;

/// <summary>Gives services the scene objects on which their work shows.</summary>
public interface ISideEffectsContainer
{
    /// <summary>Null, with a warning, when the scene has none.</summary>
    T? Get<T>()
        where T : class;

    bool Contains(Type sideEffectType);
}
