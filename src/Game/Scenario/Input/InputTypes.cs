namespace Korvex.Vantor.Core.Inputs;

/// <summary>The kinds of input that a listener accepts.</summary>
[Flags]
public enum InputTypes
{
    /// <summary>Touches that begin on the UI.</summary>
    Ui = 1,

    /// <summary>Touches that begin on the world.</summary>
    World = 2,

    /// <summary>Touches while other fingers are down.</summary>
    MultiFinger = 4,
}
