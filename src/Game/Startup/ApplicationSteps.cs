using Korvex.Library.Component.TaskDependency;

namespace Korvex.Vantor.System.Startup;

/// <summary>The ids of the application's loading steps, and of those that every area has.</summary>
public static class ApplicationSteps
{
    public static TaskID Login { get; } = new StepId(nameof(Login));

    public static TaskID InitializationRegistry { get; } = new StepId(nameof(InitializationRegistry));

    public static TaskID LoadStartupLoca { get; } = new StepId(nameof(LoadStartupLoca));

    public static TaskID AreaModel { get; } = new StepId(nameof(AreaModel));

    public static TaskID ServiceScope { get; } = new StepId(nameof(ServiceScope));

    public static TaskID Services { get; } = new StepId(nameof(Services));

    public static TaskID Quendel { get; } = new StepId(nameof(Quendel));

    public static TaskID UiSystem { get; } = new StepId(nameof(UiSystem));

    public static TaskID DataCaches { get; } = new StepId(nameof(DataCaches));

    public static TaskID Logger { get; } = new StepId(nameof(Logger));

    public static TaskID CheatConsole { get; } = new StepId(nameof(CheatConsole));

    public static TaskID RestService { get; } = new StepId(nameof(RestService));

    public static TaskID AssetManagement { get; } = new StepId(nameof(AssetManagement));

    public static TaskID User { get; } = new StepId(nameof(User));

    public static TaskID Inventory { get; } = new StepId(nameof(Inventory));

    public static TaskID LocalNotification { get; } = new StepId(nameof(LocalNotification));

    public static TaskID CustommerSupport { get; } = new StepId(nameof(CustommerSupport));

    public static TaskID SetAllStructureToOwned { get; } = new StepId(nameof(SetAllStructureToOwned));

    public static TaskID Challenge { get; } = new StepId(nameof(Challenge));

    public static TaskID MessageInbox { get; } = new StepId(nameof(MessageInbox));

    public static TaskID Balancing { get; } = new StepId(nameof(Balancing));

    public static TaskID PreLoadBalancingConfigs { get; } = new StepId(nameof(PreLoadBalancingConfigs));

    public static TaskID NotificationHandler { get; } = new StepId(nameof(NotificationHandler));

    public static TaskID UiGameArea { get; } = new StepId(nameof(UiGameArea));

    public static TaskID UiState { get; } = new StepId(nameof(UiState));

    public static TaskID EditorServiceLocator { get; } = new StepId(nameof(EditorServiceLocator));

    public static TaskID Tivane { get; } = new StepId(nameof(Tivane));

    public static TaskID Analytics { get; } = new StepId(nameof(Analytics));

    public static TaskID Metrics { get; } = new StepId(nameof(Metrics));

    public static TaskID Filtering { get; } = new StepId(nameof(Filtering));

    public static TaskID Tags { get; } = new StepId(nameof(Tags));

    public static TaskID CameraStack { get; } = new StepId(nameof(CameraStack));

    public static TaskID Errors { get; } = new StepId(nameof(Errors));

    public static TaskID Audio { get; } = new StepId(nameof(Audio));

    public static TaskID UserSettings { get; } = new StepId(nameof(UserSettings));

    public static TaskID LoadingProgress { get; } = new StepId(nameof(LoadingProgress));

    public static TaskID Routing { get; } = new StepId(nameof(Routing));

    public static TaskID TextureCaching { get; } = new StepId(nameof(TextureCaching));

    public static TaskID Shop { get; } = new StepId(nameof(Shop));

    public static TaskID Tutorial { get; } = new StepId(nameof(Tutorial));

    public static TaskID QualitySettings { get; } = new StepId(nameof(QualitySettings));

    public static TaskID InternetConnection { get; } = new StepId(nameof(InternetConnection));
}
