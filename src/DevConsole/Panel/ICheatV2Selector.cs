namespace Korvex.Quendel.DevCon;

/// <summary>The input for one parameter of a command in the button panel.</summary>
public interface ICheatV2Selector
{
    /// <summary>The argument as it would be typed; null when nothing is chosen.</summary>
    string? GetParameterValue();

    void ResetValue();
}
