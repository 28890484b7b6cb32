namespace Korvex.Engine.Input;

/// <summary>A source of input: the window's devices or a test script.</summary>
public interface IInputSource
{
    /// <summary>Writes the devices' state of this frame. Called once a frame, on the main thread.</summary>
    void Read(InputState state);
}
