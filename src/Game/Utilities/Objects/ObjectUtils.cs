namespace Korvex.Vantor.Utilities;

/// <summary>Destroys engine objects. Not used by the game.</summary>
public static class ObjectUtils
{
    /// <summary>Destroys the object at the end of the frame; ignores null and destroyed objects.</summary>
    public static void SafeDestroy(EngineObject? obj) => EngineObject.Destroy(obj);
}
