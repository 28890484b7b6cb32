using System.Numerics;

namespace Korvex.Engine;

/// <summary>What can be asked of the land at a place. The cut edge and plants need no more than this.</summary>
public interface IGround
{
    float WaterLevel { get; }

    float Height(Vector2 at);

    /// <summary>Metres to the bank; negative in the water.</summary>
    float Water(Vector2 at);

    /// <summary>Metres to the middle of the nearest street.</summary>
    float Street(Vector2 at);
}
