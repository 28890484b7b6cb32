/*
 * Brings up a working UI without the rest of the game. On start, Open begins unloading the other
 * scenes, builds a director from the setup resource, binds it and the services to the container,
 * waits for the unloads and then opens the initial state through AddState. Both steps run as
 * started tasks that nobody awaits, so their exceptions surface only through Report.
 */
using Korvex.Engine;
using Korvex.Engine.Assets;
using Korvex.Engine.Graphics;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Utilities;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Utils;

/// <summary>Starts the UI alone, in a test scene, and opens one state.</summary>
public sealed class UiTestInitializer : Component
{
    /// <summary>
    /// Normalize cuts this prefix off, because resource paths are relative to the folder.
    /// </summary>
    private const string ResourceFolder = "Resources/";

    [Authored] private Camera _uiCamera = null!;
    [Authored] private Transform? _uiRoot;
    [Authored] private string _uiSetupPath = "UiSystem/UiSetup";
    [Authored] private string _initialStateName = "";
    [Authored] private int _initialSubstateIndex = -1;

    /// <summary>Relative to the built-in resources folder, without extension.</summary>
    public string UiSetupPath
    {
        get => _uiSetupPath;
        set => _uiSetupPath = value;
    }

    /// <summary>Its parameters need a parameterless constructor.</summary>
    public string InitialStateName
    {
        get => _initialStateName;
        set => _initialStateName = value;
    }

    public int InitialSubstateIndex
    {
        get => _initialSubstateIndex;
        set => _initialSubstateIndex = value;
    }

    protected override void OnStarted() => TaskRunner.Start(Open(), onException: Report);

    /// <summary>
    /// The first loaded scene stays and the others go: with A, B and C loaded, B and C are
    /// unloaded. The list is copied before the first unload can change it, and the second copy
    /// forces the lazy query to run, so that all unloads start here and not at the await below.
    /// </summary>
    private async Task Open()
    {
        // A scene that is being unloaded is still in the list.
        var unloads = Engine.Scenes.All.Where(static s => s.IsLoaded).Skip(1).ToArray().Select(UnloadScene).ToArray();

        UiSetupPath = Normalize(UiSetupPath);
        var text = App.Assets.LoadResource<TextAsset>(UiSetupPath) ??
                   throw new FileNotFoundException($"There is no UI setup '{UiSetupPath}'.");
        var director = new UiDirector(UiSetupReader.Read(text.Text), _uiCamera, _uiRoot);
        QuendelContainer.Bind<IRoutineRunner>(RoutineRunner.Instance);
        QuendelContainer.Bind<IUpdateProvider>(EngineUpdateProvider.Instance);
        QuendelContainer.Bind<ISceneLoader>(new AsynchronousSceneLoader());
        QuendelContainer.Bind<IAddressableAssetsProvider>(new AddressableAssetsProvider());
        // Must precede AddState: the button helpers of an opened state find the director through
        // this binding.
        QuendelContainer.Bind<IUiDirector>(director);
        await Task.WhenAll(unloads);

        // Open ends without waiting for the state to open. An unknown state name throws before a
        // task exists and so fails Open itself, while a failure inside the returned task is
        // reported by this call.
        TaskRunner.Start(AddState(director), onException: Report);
    }

    /// <summary>The game's logger is not set up in a test scene.</summary>
    private void Report(Exception exception) => EngineLog.Exception(exception, this);

    /// <summary>
    /// The roots are deactivated and destroyed before the first await, so this has already happened
    /// when the caller gets the task. They are copied first because destroying them can change the
    /// collection.
    /// </summary>
    public static async Task UnloadScene(Scene scene)
    {
        foreach (var root in scene.Roots.ToArray())
        {
            root.SetActive(false);
            Destroy(root);
        }

        // Without an unload operation to wait for, the task simply completes.
        if (Engine.Scenes.Unload(scene) is { } unloading) await unloading;
    }

    private static string Normalize(string path)
    {
        // For example, "Resources\UiSystem//UiSetup" becomes "Resources/UiSystem/UiSetup" and then
        // "UiSystem/UiSetup". Slashes are unified first, since the prefix is compared with a
        // forward slash.
        path = path.Replace('\\', '/').Replace("//", "/");
        return path.StartsWith(ResourceFolder, StringComparison.Ordinal) ? path[ResourceFolder.Length..] : path;
    }

    /// <summary>The state type is known only at run time, so the generic call is made by reflection.</summary>
    private Task AddState(UiDirector director)
    {
        // Exactly one class must match, so an ambiguous name fails like an unknown one.
        if (TypeRegistry.Find(InitialStateName, typeof(IUiState)) is not [var state])
            throw new ArgumentException($"There is no UI state '{InitialStateName}'.");
        var parameters = UiStateTypes.PopulationParamsOf(state);
        var open = typeof(IUiDirector).GetMethod(nameof(IUiDirector.AddState), 1, [typeof(UiPopulationParams), typeof(int)])!;
        return (Task)open.MakeGenericMethod(state).Invoke(director, [Activator.CreateInstance(parameters), InitialSubstateIndex])!;
    }
}
