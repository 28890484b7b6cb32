using Korvex.Vantor.Startup;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Publisher;
using ZRQ;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>
/// Starts the publisher SDK and has the player accept each pending legal document on the start-up screen. If the platform is
/// down, the game goes on without it.
/// </summary>
public sealed class TivaneStartupStep(LoadingStepInitParams initParams, StartupController startupController)
    : BaseLoadingStep(ApplicationSteps.Tivane, [ApplicationSteps.LoadStartupLoca, ApplicationSteps.Logger], initParams)
{
    private const string GameNamespace = "vantor";

    protected override void RunLogicInternal() => TaskRunner.Start(Run(), onException: exception =>
    {
        if (!InitParams.IsAreaLeft) OnException(exception);
    });

    /// <summary>Reads everything that needs the engine now, so that the returned function can run on any thread.</summary>
    private static Func<PublisherSettings, SDK.Context> PrepareContext()
    {
        var platform = Machine.Device.Platform switch
        {
            "android" => SDK.Platform.Android_Handheld,
            "ios" => SDK.Platform.iPhoneOS_Handheld,
            "osx" => SDK.Platform.MacOS,
            "linux" => SDK.Platform.Linux,
            _ => SDK.Platform.Windows,
        };
        var config = new SDK.Config
        {
            Environment = Environment.IsReleaseBuild ? SDK.BackendEnvironment.Live : SDK.BackendEnvironment.Sandbox,
            GameVersion = Environment.BuildInfo.BuildVersion,
            Universe = Machine.Device.Platform is "android" or "ios" ? Machine.Device.Platform : null,
        };
        var deviceId = Machine.Device.TelemetryId is { Length: > 0 } id ? id : null;

        // Progress posts to the thread that created it, here the main thread.
        IProgress<string> log = new Progress<string>(static line => EngineLog.Info(line));
        var engine = new SDK.EngineServices { PersistentDataPath = Machine.Folders.Persistent, GetDeviceId = () => deviceId, Log = log.Report };

        return settings =>
        {
            var hosts = new SDK.BackendHosts(settings.Address, settings.TelemetryAddress);
            var backend = new SDK.BackendSettings { Sandbox = hosts, Live = hosts, PasswordSalt = settings.PasswordSalt };
            return SDK.Context.Create(platform, GameNamespace, config, contextId: null, engine, backend);
        };
    }

    private async Task Run()
    {
        var service = await StartSdk();
        if (InitParams.IsAreaLeft) return;
        InitParams.ServiceLocator.Bind<ITivaneService>(service, Scope);

        var answer = new TaskCompletionSource<bool>();
        startupController.ActivateLegalDocumentsConfirmationPopup(() => answer.TrySetResult(true), () => answer.TrySetResult(false));
        foreach (var document in StartSettings.DefersLegalDocuments ? [] : service.GetLegalDocuments())
        {
            answer = new TaskCompletionSource<bool>();
            var shownAt = Time.UtcNow;
            startupController.SetLegalDocumentUrl(document.URL ?? "");
            var isAccepted = await answer.Task;
            StartupSceneLoader.ReadingTime += Time.UtcNow - shownAt;

            // An unsigned document only keeps telemetry off; it must not keep the player from playing.
            if (isAccepted) await service.SignLegalDocumentAsync(document);
            if (InitParams.IsAreaLeft) return;
        }

        startupController.DisposeLegalDocumentsConfirmationPopup();
        OnSuccess();
    }

    private async Task<TivaneService> StartSdk()
    {
        var createContext = PrepareContext();
        var pendingSettings = Environment.PendingServices;

        // On the thread pool the SDK's file reads and requests overlap the other loading steps instead of waiting for frames.
        var (context, result) = await ExternalWork.Run<(SDK.Context?, SDK.Account.Result.Startup?)>(async () =>
        {
            if ((await pendingSettings).Publisher is not { } settings) return default;
            var created = createContext(settings);
            return (created, await created.Account.Startup());
        });
        if (result is null || InitParams.IsAreaLeft) return new TivaneService();

        if (result.Success) Logger.Info("Tivane | Startup successful");
        else Logger.Error("Tivane | Startup failed - Category: {0} - Details: {1}", result.Error?.Category, result.Error?.Details);
        return result is { Success: true, LegalDocuments: { } documents } ? new TivaneService(context, documents) : new TivaneService(null, null);
    }
}
