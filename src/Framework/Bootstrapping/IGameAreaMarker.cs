namespace Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;

/// <summary>Says to which area a component belongs.</summary>
public interface IGameAreaMarker<out TGameArea>
    where TGameArea : struct, Enum
{
    TGameArea GameArea { get; }
}
