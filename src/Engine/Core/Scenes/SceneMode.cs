namespace Korvex.Engine;

/// <summary>Whether a loaded scene replaces the current scenes or is added to them.</summary>
public enum SceneMode
{
    Single,
    Additive,
}
