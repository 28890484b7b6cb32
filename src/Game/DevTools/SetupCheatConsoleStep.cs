/*
 * Runs as a startup step that ends in one of two ways. A release build binds a disabled console
 * and succeeds at once. Other builds load the console's scene, keep its root object, prepare the
 * parameter listings, then bind the console service and register the objects that its commands act
 * on. Scene loading and preparation both take time, so each continuation first checks whether the
 * step has been disposed of meanwhile.
 */
using Korvex.Quendel.Core.Utilities;
using Korvex.Quendel.DevCon;
using Korvex.Vantor.Global.Cheats;
using Korvex.Vantor.Global.DevConsole;
using Korvex.Vantor.Global.Inventory.PracticeChallenge;
using Korvex.Vantor.Global.Inventory.Services;
using Korvex.Vantor.Global.Quality.Services;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Global.User.Services;
using Korvex.Vantor.System.SceneManagement;

namespace Korvex.Vantor.System.Startup.StartupSteps;

/// <summary>Loads the developer console and registers the services that were built before it. Release builds get no console.</summary>
public sealed class SetupCheatConsoleStep(LoadingStepInitParams initParams) : BaseLoadingStep(
    ApplicationSteps.CheatConsole, [ApplicationSteps.Services, ApplicationSteps.Inventory, ApplicationSteps.Challenge], initParams)
{
    private SceneObject? _consoleRoot;
    /// <summary>
    /// Set by RemoveConsole and read after each wait, since a callback can still arrive once the
    /// step has been torn down.
    /// </summary>
    private bool _isDisposed;

    protected override void RunLogicInternal()
    {
        if (Environment.IsReleaseBuild)
        {
            // Code that requires IDevConsoleService still finds an implementation in a release
            // build.
            GlobalServices.Bind<IDevConsoleService>(new DisabledDevConsole());
            OnSuccess();
            return;
        }

        // Registered before loading starts, so that a teardown during the load also sets the flag.
        InitParams.RegisterResponse(RemoveConsole);
        var onLoaded = Guard(OnSceneLoaded);
        // Success and failure share one callback: OnSceneLoaded judges by whether a console can be
        // found, and reports the error if not.
        GlobalServices.Require<ISceneManager>().LoadAsync(
            SceneLoadDefinition.LoadActiveScene(VantorScenes.CheatConsole).LoadScenesAdditive().OnLoadFinish(onLoaded).OnLoadFail(onLoaded));
    }

    private void OnSceneLoaded()
    {
        if (_isDisposed) return;
        if (SceneExtensions.FindObjectOfTypeInScenes<IDevConsole>() is not { } console)
        {
            Logger.Error("DevConsole not loaded");
            OnError("Failed to load DevConsole");
            return;
        }

        // Every change of area unloads the console's scene.
        _consoleRoot = ((Component)console).Owner;
        Engine.Scenes.Keep(_consoleRoot);
        TaskRunner.Start(SetUp(new DevConsoleService(console)), onException: exception => OnException(exception));
    }

    private async Task SetUp(DevConsoleService console)
    {
        var helper = new CheatConsoleHelper();
        try
        {
            // A failure here is only logged; the console is still set up, and startup continues.
            await helper.Initialize();
        }
        catch (Exception exception)
        {
            Logger.Error(exception, "The console's parameter listings could not be loaded");
        }

        // Without this second check, a teardown during the await would be followed by binding a
        // console whose root has been destroyed.
        if (_isDisposed) return;
        console.Init(helper, typeof(SetupCheatConsoleStep).Assembly);
        GlobalServices.Bind<IDevConsoleService>(console);
        RegisterCheats(console);
        OnSuccess();
    }

    private void RegisterCheats(DevConsoleService console)
    {
        // Commands look for their object under the class that declares them, not under its interface.
        var services = InitParams.ServiceLocator;
        // The inventory may be wrapped for practice challenges, so it is unwrapped before its
        // class is tested. Here and below, a service of another class is skipped.
        if (PracticeChallengeInventoryService.Unwrap(services.Require<IInventoryService>()) is InventoryService inventory)
            console.RegisterObject(inventory);
        if (services.Require<IUserService>() is UserService user) console.RegisterObject(user);
        if (Environment.TutorialEnabled && services.Require<ITutorialService>() is TutorialService tutorial) console.RegisterObject(tutorial);
        // Get is used where the others use Require; a null result simply fails the pattern, and
        // nothing is registered.
        if (services.Get<IQualitySettingsService>() is QualitySettingsService quality) console.RegisterObject(quality);

        // The console's references are weak: this registration is what keeps the object alive.
        InitParams.RegisterResponse(new GlobalCheats(services).Dispose);
    }

    private void RemoveConsole()
    {
        _isDisposed = true;
        EngineObject.Destroy(_consoleRoot);
    }
}
