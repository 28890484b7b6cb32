/*
 * Adds a colour, white unless set, to the named table record and copies it along with the base
 * fields.
 */
using Korvex.Engine.Graphics;
using Korvex.Quendel.Core.DataManager;

namespace Korvex.Quendel.ColorManager;

/// <summary>A named colour of the palette.</summary>
public sealed class ColorData : StringData
{
    private Color _color = Color.White;

    public ColorData()
    {
    }

    public ColorData(int index, string objectName)
        : base(index, objectName, "")
    {
    }

    /// <summary>
    /// DataContainer.CreateDataCopy finds this constructor by reflection; without it, working
    /// copies fail at run time.
    /// </summary>
    public ColorData(ColorData data) => CopyData(data);

    public Color Color
    {
        get => _color;
        set => _color = value;
    }

    public override void CopyData(StringData data)
    {
        base.CopyData(data);
        if (data is ColorData color) _color = color._color;
    }
}
