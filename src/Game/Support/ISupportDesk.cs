/*
 * Separates the game from a concrete support desk: SupportDeskService calls Install, then Login,
 * before it forwards anything else.
 */
namespace Korvex.Vantor.System.CustomerSupport;

/// <summary>The customer-support provider's own interface, which <see cref="SupportDeskService"/> wraps.</summary>
public interface ISupportDesk
{
    void Install(string apiKey, string domainName, string appId, Dictionary<string, object> options);

    void Login(string? identifier, string? email);

    void SetLanguage(string language);

    /// <summary>
    /// A tag filter travels under SupportDeskService.TagsOption; without that key LocalSupportDesk
    /// opens its first section.
    /// </summary>
    void ShowFaqs(Dictionary<string, object> options);

    void ShowFaqSection(string section, Dictionary<string, object> options);

    void ShowConversation(Dictionary<string, object> options);
}
