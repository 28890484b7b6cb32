using Korvex.Library.Compression;
using Korvex.Library.IO;
using Korvex.Library.IO.Engine;
using Korvex.Library.Localization;
using Korvex.Library.Serializer.Protobuf;
using Korvex.Vantor.Global.Loca.Providers;

namespace Korvex.Vantor.Global.Loca.Adapters;

/// <summary>Adapts the game to the in-house localization service, which the framework uses as well.</summary>
public sealed class TrovLocaAdapter : ILocaReaderAdapter, ILocaWriterAdapter
{
    private readonly ILogger _logger = LoggerProvider.Get<LocaProvider>();
    private readonly LocaService _locaService = new();
    private readonly string _resourcePath;

    /// <param name="resourcePath">Folder of the language files, with a trailing slash.</param>
    public TrovLocaAdapter(string resourcePath)
    {
        _resourcePath = resourcePath;
        QuendelContainer.Bind<ILocaService>(_locaService);
    }

    public void InitializeLoca(IReadOnlyList<string> languageIds, string activeLanguageId)
    {
        var loaders = languageIds.ToDictionary(
            static id => id, id => (IDataLoader)new ResourceFileLoader { ResourcePath = _resourcePath, FileName = id });
        Initialize(activeLanguageId, new LocaProvider(_logger, loaders, new ZlibGZipCompressor(), new ProtobufSerializer(), new LocaCache()));
    }

    public void InitializeLoca(string activeLanguageId) => InitializeLoca([activeLanguageId], activeLanguageId);

    public void InitializeDebugLoca(string activeLanguageId) => Initialize(activeLanguageId, new DebugLocaProvider());

    public void SetCurrentLanguage(string languageId) => _locaService.FetchAndSetLanguage(languageId);

    public string GetCurrentLanguage() => _locaService.GetCurrentLanguage()!;

    public bool HasLocaId(string? locaId) => _locaService.HasLocaID(locaId);

    public string Tr(string? locaId) => _locaService.Tr(locaId);

    public string Tr(string? locaId, string dummyText) => _locaService.Tr(locaId, dummyText);

    public string Tr(string? locaId, IReadOnlyDictionary<string, object> args) => _locaService.Tr(locaId, args);

    public string Tr(string? locaId, string dummyText, IReadOnlyDictionary<string, object> args) => _locaService.Tr(locaId, dummyText, args);

    private void Initialize(string activeLanguageId, ILocaProvider provider)
    {
        _locaService.Initialize(_logger, activeLanguageId, provider);
        SetCurrentLanguage(activeLanguageId);
    }
}
