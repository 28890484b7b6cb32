/*
 * Answers each support request with a line in the log, so that the game can call the support desk
 * where no real one is used. Nothing is remembered between calls, so they may come in any order.
 */
using Korvex.Library.Logging;
using Korvex.Vantor.System.Logging;

namespace Korvex.Vantor.System.CustomerSupport;

/// <summary>The desktop's support desk. It logs every call, without keys, and sends nothing anywhere.</summary>
public sealed class LocalSupportDesk : ISupportDesk
{
    private static readonly ILogger _logger = LoggerProvider.Get<LocalSupportDesk>();

    /// <summary>
    /// Only the domain name is logged; the API key must stay out of the message.
    /// </summary>
    public void Install(string apiKey, string domainName, string appId, Dictionary<string, object> options) =>
        _logger.Info("Support desk installed for {0}", domainName);

    /// <summary>
    /// The email address is deliberately absent from the message.
    /// </summary>
    public void Login(string? identifier, string? email) => _logger.Info("Support desk: player {0} logged in", identifier);

    public void SetLanguage(string language) => _logger.Info("Support desk: language {0}", language);

    public void ShowFaqs(Dictionary<string, object> options) => _logger.Info("Support desk: FAQ");

    public void ShowFaqSection(string section, Dictionary<string, object> options) => _logger.Info("Support desk: FAQ section {0}", section);

    public void ShowConversation(Dictionary<string, object> options) => _logger.Info("Support desk: conversation");
}
