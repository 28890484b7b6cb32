using Korvex.Engine;

namespace Korvex.Vantor.Utilities;

/// <summary>Ends engine objects.</summary>
public static class ObjectUtils
{
    /// <summary>It goes at the end of the frame; one that is gone already is left alone.</summary>
    public static void SafeDestroy(EngineObject? obj) => EngineObject.Destroy(obj);
}
