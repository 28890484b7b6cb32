namespace Korvex.Vantor.Utilities.Constants;

/// <summary>The groups under which the developer console lists its commands.</summary>
public static class CheatCategories
{
    public const string MESSAGE_INBOX = "MessageInbox";
    public const string LOCA = "Localization";
    public const string PERFORMANCE = "Performance";
    public const string BUILD = "Build";
    public const string BULLDOZE = "Bulldoze";
    public const string ACCOUNT = "Account";
    public const string CURRENCY = "Currency";
    public const string SCENARIO = "Scenario";
    public const string SCHEDULE = "Schedule";
    public const string STRUCTURES = "Structures";
    public const string LOCAL_NOTIFICATION = "LocalNotification";
    public const string CUSTOMER_SUPPORT = "Customer Support";
    public const string TUTORIAL = "Tutorial";
    public const string OUTLINES = "Outlines";
}
