namespace Korvex.Vantor.System.Bootstraps;

/// <summary>Leaves the current area for another one, such as the main menu for a challenge.</summary>
public interface IGameAreaService : IService
{
    /// <param name="gameArea">The area to load.</param>
    /// <param name="scene">The scene for areas that take one; otherwise empty.</param>
    Task LoadContext(GameArea gameArea, string scene);

    /// <summary>Reloads the current area.</summary>
    Task ReloadContext(GameArea gameArea);
}
