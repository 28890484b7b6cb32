using Korvex.Quendel.Core;

namespace Korvex.Quendel.UI.Widgets.ValueDisplay;

/// <summary>A symbol shown with a number, localized if it has a loca id.</summary>
public sealed class SymbolLocalizationData : IDeepCloneable<SymbolLocalizationData>
{
    private string _defaultSymbol = "";
    private string _locaId = "";

    public SymbolLocalizationData()
    {
    }

    public SymbolLocalizationData(string defaultSymbol) => _defaultSymbol = defaultSymbol;

    public string DefaultSymbol
    {
        get => _defaultSymbol;
        set => _defaultSymbol = value;
    }

    /// <summary>Empty for a symbol that is the same in every language.</summary>
    public string LocaId
    {
        get => _locaId;
        set => _locaId = value;
    }

    public SymbolLocalizationData DeepCopy() => new(_defaultSymbol) { _locaId = _locaId };
}
