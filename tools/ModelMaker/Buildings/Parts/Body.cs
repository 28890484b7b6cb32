namespace Korvex.ModelMaker.Buildings.Parts;

/// <summary>Outer dimensions of the walls: width along x, depth along z, height up to the eaves.</summary>
public readonly record struct Body(float Width, float Depth, float Height)
{
    /// <summary>Distance from the centre to the wall on that side.</summary>
    public float Reach(Side side) => (side is Side.Front or Side.Back ? Depth : Width) / 2;

    /// <summary>The length of the wall on that side.</summary>
    public float Length(Side side) => side is Side.Front or Side.Back ? Width : Depth;

    public Body Turned => new(Depth, Width, Height);
}
