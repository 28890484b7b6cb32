namespace Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;

/// <summary>Identifies the area that a component belongs to. Not used by the game.</summary>
public interface IGameAreaMarker<out TGameArea>
    where TGameArea : struct, Enum
{
    TGameArea GameArea { get; }
}
