namespace Korvex.ModelMaker.Buildings.Parts;

/// <summary>Window decorations besides frame and sill.</summary>
[Flags]
public enum WindowStyle
{
    Plain = 0,
    Shutters = 1,
    FlowerBox = 2,
    Lintel = 4,
}
