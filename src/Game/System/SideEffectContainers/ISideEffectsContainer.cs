namespace Korvex.Vantor.System.SideEffectContainers;

/// <summary>Gives services access to the scene objects that they update.</summary>
public interface ISideEffectsContainer
{
    /// <summary>Null, with a warning, when the scene has none.</summary>
    T? Get<T>()
        where T : class;

    bool Contains(Type sideEffectType);
}
