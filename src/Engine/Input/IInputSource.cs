namespace Korvex.Engine.Input;

/// <summary>The window's devices or a test's script.</summary>
public interface IInputSource
{
    /// <summary>Writes the devices' state of this frame. Called once a frame, on the main thread.</summary>
    void Read(InputState state);
}
