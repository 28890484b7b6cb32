namespace Korvex.Quendel.Core;

/// <summary>
/// Calls registered objects once per frame. Changes made during a frame's update loop take effect in the next frame.
/// </summary>
public interface IUpdateProvider
{
    /// <summary>False when the object was registered already.</summary>
    bool Register(IUpdateable registree);

    /// <summary>False when the object was not registered.</summary>
    bool Deregister(IUpdateable registree);
}
