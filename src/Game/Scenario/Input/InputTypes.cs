namespace Korvex.Vantor.Core.Inputs;

/// <summary>What a listener wants to hear of.</summary>
[Flags]
public enum InputTypes
{
    /// <summary>Touches that begin on the interface.</summary>
    Ui = 1,

    /// <summary>Touches that begin on the world.</summary>
    World = 2,

    /// <summary>Touches while other fingers are down.</summary>
    MultiFinger = 4,
}
