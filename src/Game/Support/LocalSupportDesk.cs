namespace Korvex.Vantor.System.CustomerSupport;

/// <summary>The desktop's support desk. It shows the game's own FAQ, logs every call without keys, and sends nothing anywhere.</summary>
public sealed class LocalSupportDesk : ISupportDesk, IDisposable
{
    private const string TroubleSection = "Trouble";

    private static readonly ILogger _logger = LoggerProvider.Get<LocalSupportDesk>();

    private FaqWindow? _window;

    public void Install(string apiKey, string domainName, string appId, Dictionary<string, object> options) =>
        _logger.Info("Support desk installed for {0}", domainName);

    public void Login(string? identifier, string? email) => _logger.Info("Support desk: player {0} logged in", identifier);

    /// <summary>Only logged: the FAQ is always in the game's language.</summary>
    public void SetLanguage(string language) => _logger.Info("Support desk: language {0}", language);

    public void ShowFaqs(Dictionary<string, object> options)
    {
        _logger.Info("Support desk: FAQ");
        if (options.GetValueOrDefault(SupportDeskService.TagsOption) is not Dictionary<string, object> filter ||
            filter.GetValueOrDefault("tags") is not IEnumerable<string> wanted)
        {
            OpenWindow().ShowSection(null);
            return;
        }

        OpenWindow().ShowMatching(tags => filter.GetValueOrDefault("operator") switch
        {
            "and" => wanted.All(tags.Contains),
            "not" => !wanted.Any(tags.Contains),
            _ => wanted.Any(tags.Contains),
        });
    }

    public void ShowFaqSection(string section, Dictionary<string, object> options)
    {
        _logger.Info("Support desk: FAQ section {0}", section);
        OpenWindow().ShowSection(section);
    }

    /// <summary>There is no support team, so this opens the FAQ section that explains that.</summary>
    public void ShowConversation(Dictionary<string, object> options)
    {
        _logger.Info("Support desk: conversation");
        OpenWindow().ShowSection(TroubleSection);
    }

    public void Dispose()
    {
        if (!EngineObject.IsMissing(_window)) EngineObject.Destroy(_window.Owner);
    }

    private FaqWindow OpenWindow()
    {
        if (EngineObject.IsMissing(_window) || _window.IsClosing) _window = OverlayTemplate.Open<FaqWindow>();
        return _window;
    }
}
