using System.Diagnostics;

namespace Korvex.Vantor.Core.Roads.Graph;

/// <summary>Shows what the road tool computes. Calls are compiled only with the symbol DEBUG_RAYS: the lines would hide the roads.</summary>
public static class RoadDebugRays
{
    public const string Symbol = "DEBUG_RAYS";

    private const float UpwardLength = 100f;

    [Conditional(Symbol)]
    public static void DrawLine(Vector3 from, Vector3 to, Color color, float seconds = 0f) => DebugLines.Draw(from, to, color, seconds);

    [Conditional(Symbol)]
    public static void DrawUpwards(Vector3 position, Color color, float seconds = 0f, float length = UpwardLength) =>
        DebugLines.Draw(position, position + Vectors.Up * length, color, seconds);
}
