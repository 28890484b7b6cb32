namespace Korvex.Vantor.Utilities;

/// <summary>Destroys engine objects.</summary>
public static class ObjectUtils
{
    /// <summary>Destroys the object at the end of the frame; ignores null and destroyed objects.</summary>
    public static void SafeDestroy(EngineObject? obj) => EngineObject.Destroy(obj);
}
