using Korvex.Quendel.DevCon;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.Global.Loca.Services;

/// <inheritdoc/>
public sealed class VantorLocaService(LocaDataReader reader, LocaDataWriter writer) : IVantorLocaService
{
    private static readonly ILogger _logger = LoggerProvider.Get<VantorLocaService>();

    // Survives the soft reset that applies it.
    private static readonly HostValue<bool> _isDebugMode = new(static () => false);

    [CheatCommand("EnableLocaDebugMode", "Enables the loca debug mode. In this mode all loca will be replaced by a dummy text", CheatCategories.LOCA, GameArea.Global)]
    public static void EnableLocaDebugMode() => _isDebugMode.Value = true;

    [CheatCommand("DisableLocaDebugMode", "Disables the loca debug mode.", CheatCategories.LOCA, GameArea.Global)]
    public static void DisableLocaDebugMode() => _isDebugMode.Value = false;

    public void Initialize(string languageId)
    {
        if (!reader.IsLanguageKnown(languageId))
        {
            _logger.Warn("Unknown language '{0}', using '{1}' instead (default)", languageId, reader.DefaultLanguageId);
            languageId = reader.DefaultLanguageId;
        }

        var language = reader.GetLanguage(languageId);
        if (_isDebugMode.Value) writer.InitializeDebugLoca(language);
        else writer.InitializeLoca(language);
    }
}
