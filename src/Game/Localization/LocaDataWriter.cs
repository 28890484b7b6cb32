using Korvex.Vantor.Global.Loca.Adapters;

namespace Korvex.Vantor.Global.Loca.Data;

/// <summary>Chooses the language; only the service holds it.</summary>
public sealed class LocaDataWriter(ILocaWriterAdapter adapter) : IDataWriter
{
    public void InitializeLoca(Language language) => adapter.InitializeLoca(language.Id);

    public void InitializeDebugLoca(Language language) => adapter.InitializeDebugLoca(language.Id);
}
