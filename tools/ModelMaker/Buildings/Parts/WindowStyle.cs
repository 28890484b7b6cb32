namespace Korvex.ModelMaker.Buildings.Parts;

/// <summary>What a window wears besides its frame and sill.</summary>
[Flags]
public enum WindowStyle
{
    Plain = 0,
    Shutters = 1,
    FlowerBox = 2,
    Lintel = 4,
}
