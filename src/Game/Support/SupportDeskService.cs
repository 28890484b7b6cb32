/*
 * Holds the desk twice: the provider it was given, and the active reference that Setup fills in.
 * Every forwarding call goes through the active reference with a null check, so before Setup and
 * after Dispose the calls do nothing.
 */
using Korvex.Vantor.Global.User.Data;

namespace Korvex.Vantor.System.CustomerSupport;

/// <summary>Installs the support desk for the logged-in player and forwards the game's calls to it.</summary>
public sealed class SupportDeskService : ICustomerSupportService
{
    public const string TagsOption = "withTagsMatching";

    private readonly ISupportDesk _provider;
    private ISupportDesk? _desk;

    /// <param name="provider">The desk to install.</param>
    /// <param name="settings">Null leaves the service inert.</param>
    public SupportDeskService(ISupportDesk provider, SupportSettings? settings)
    {
        _provider = provider;
        if (settings is not null) Setup(settings.ApiKey, settings.Domain, settings.AppId);
    }

    public void Setup(string apiKey, string domainName, string appId)
    {
        // A second call while a desk is active is ignored, so its different keys would have no
        // effect.
        if (_desk is not null) return;
        _desk = _provider;
        _desk.Install(apiKey, domainName, appId, []);
        _desk.Login(DataReaders.Cache.Require<UserDataReader>().GetLoggedInUserId(), email: null);
    }

    public void ShowFaq() => _desk?.ShowFaqs([]);

    public void ShowFaq(Dictionary<string, object> tags) => _desk?.ShowFaqs(new() { [TagsOption] = tags });

    public void ShowFaqSection(string section) => _desk?.ShowFaqSection(section, []);

    public void ShowConversation() => _desk?.ShowConversation([]);

    public void SetLanguage(string language) => _desk?.SetLanguage(language);

    /// <summary>
    /// Only lets go of the desk. Destroying its window is left to whoever created the desk, here
    /// CustomerSupportStep.
    /// </summary>
    public void Dispose() => _desk = null;
}
