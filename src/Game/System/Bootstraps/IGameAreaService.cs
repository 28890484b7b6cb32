using Korvex.Library.Component.ServiceLocator.Interfaces;

namespace Korvex.Vantor.System.Bootstraps;

/// <summary>How every part of the game takes the player elsewhere.</summary>
public interface IGameAreaService : IService
{
    /// <param name="gameArea">Where to go.</param>
    /// <param name="scene">For areas that open any scene; else empty.</param>
    Task LoadContext(GameArea gameArea, string scene);

    /// <summary>Builds the area anew in which the player is.</summary>
    Task ReloadContext(GameArea gameArea);
}
