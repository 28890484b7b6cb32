namespace Korvex.Vantor.Global.Loca.Services;

/// <summary>Sets the game's language. Texts are read through the loca reader.</summary>
public interface IVantorLocaService : IService
{
    /// <summary>An unknown language gives the default one.</summary>
    void Initialize(string languageId);
}
