namespace Korvex.Engine;

/// <summary>How a scene arrives: in place of the loaded ones, or beside them.</summary>
public enum SceneMode
{
    Single,
    Additive,
}
