namespace Korvex.Vantor.System.CustomerSupport;

/// <summary>Opens the help screens. Every operation does nothing while customer support is switched off.</summary>
public interface ICustomerSupportService : IService
{
    void ShowFaq();

    /// <summary>Shows the questions that match the filter: "tags" lists names, and "operator" is "or", "and" or "not".</summary>
    void ShowFaq(Dictionary<string, object> tags);

    void ShowFaqSection(string section);

    void ShowConversation();

    void SetLanguage(string language);
}
