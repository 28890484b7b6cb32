using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Quendel.Core.DataManager;

namespace Korvex.Quendel.ColorManager;

/// <summary>The game's palette. Content refers to its colours by name, bindings by their index field (not by list position).</summary>
public sealed class ColorReferences : DataContainer<ColorData>, IPalette
{
    [Authored] private List<ColorData>? _colorDatas = [];
    private List<ColorData>? _colorDatasWorkingCopy;

    public override List<ColorData>? DataCollection
    {
        get => _colorDatas;
        set => _colorDatas = value;
    }

    /// <summary>Created on first access.</summary>
    public override List<ColorData>? WorkingCopyCollection
    {
        get
        {
            if (_colorDatasWorkingCopy is null) CreateWorkingCopy();
            return _colorDatasWorkingCopy;
        }
        set => _colorDatasWorkingCopy = value;
    }

    public ColorData? GetDataByIndex(int index) => _colorDatas?.Find(data => data?.Index == index);

    /// <summary>Searches the list, because the name index would be outdated after a hot reload.</summary>
    public bool TryGetColor(string name, out Color color)
    {
        var data = _colorDatas?.Find(data => data?.ObjectName == name);
        color = data?.Color ?? default;
        return data is not null;
    }
}
