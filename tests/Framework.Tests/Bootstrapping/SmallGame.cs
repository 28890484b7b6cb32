/*
 * Runs the bootstrap system on scenes built in code and records what happens in Events. The
 * SceneDoor in Root loads Startup, whose Runner boots the application context and then the first
 * area through Boot.LoadGameArea. Each context has a begin and an end step; a step records its id
 * when it starts and finishes at once unless Held contains the id, in which case it goes to
 * Waiting until Finish is called. The nested types reach the game through the static _current, so
 * only one game can be in use at a time.
 */
using Korvex.Engine;
using Korvex.Library.Component.TaskDependency;
using Korvex.Quendel.BootstrapSystem.Runtime;
using Korvex.Quendel.BootstrapSystem.Runtime.Dependencies;
using Korvex.Quendel.BootstrapSystem.Runtime.Interfaces;
using Korvex.Testing;
using LoadingTask = Korvex.Library.Component.TaskDependency.Task;

namespace Korvex.Quendel.Tests.Bootstrapping;

/// <summary>
/// A minimal bootable game: a first scene that loads the start-up scene, an application with one step, and two areas. It
/// records events in order; a step blocks while its name is in Held.
/// </summary>
public sealed class SmallGame : IDisposable
{
    private static SmallGame _current = null!;

    /// <summary>
    /// _current and Held must be set before the host runs, because the first boot takes place
    /// inside this constructor, within the five frames at its end.
    /// </summary>
    public SmallGame(params string[] held)
    {
        _current = this;
        Held.UnionWith(held);
        var scenes = new CodeScenes()
            .Add("Root", assembly => assembly.Add<SceneDoor>(assembly.Create("Door")))
            .Add("Startup", assembly =>
            {
                assembly.Add<Runner>(assembly.Create("Runner"));
                assembly.Add<AppDependencies>(assembly.Create("App", assembly.Create("Holder")));
                assembly.Add<MenuDependencies>(assembly.Create("Menu"));
                Events.Add("startup scene");
            });
        Test = new TestHost(scenes: scenes);
        Test.Run(5);
    }

    public enum Area
    {
        Menu,
        Island,
    }

    public TestHost Test { get; }

    public RecordingLogger Logger { get; } = new();

    public List<string> Events { get; } = [];

    public HashSet<string> Held { get; } = [];

    /// <summary>Started steps that are blocked.</summary>
    public List<Step> Waiting { get; } = [];

    /// <summary>
    /// Null until the bootstrap system asks for a manager, and replaced whenever it asks again.
    /// </summary>
    public Manager? AreaManager { get; private set; }

    public void Dispose() => Test.Dispose();

    public static System.Threading.Tasks.Task SoftReset() =>
        BootstrapRunner<Area, Boot>.Instance!.SoftReset();

    public sealed class SceneDoor : Component
    {
        protected override void OnStarted() => Engine.Scenes.Load("Startup", SceneMode.Single);
    }

    public sealed class Runner : BootstrapRunner<Area, Boot>
    {
        protected override Area StartGameArea => Area.Menu;
    }

    public sealed class Boot : Bootstrap<Area>
    {
        protected override GameAreaManager CreateGameAreaManager() => _current.AreaManager = new Manager();

        /// <summary>
        /// The area is only recorded: the menu is loaded whatever its value.
        /// </summary>
        protected override System.Threading.Tasks.Task LoadGameArea(Area gameArea, string sceneName)
        {
            _current.Events.Add($"first area {gameArea} of {sceneName}");
            return _current.AreaManager!.Load<MenuContext>();
        }
    }

    public sealed class Manager() : GameAreaManager(_current.Logger)
    {
        public System.Threading.Tasks.Task Load<TContext>()
            where TContext : class, IGameAreaContext, new() =>
            LoadArea(() => new TContext());

        protected override IGameAreaContext CreateApplicationContext<TGameArea>(TGameArea gameArea) => new AppContext();
    }

    public sealed class AppDependencies : ContextDependencies;

    public sealed class MenuDependencies : ContextDependencies;

    /// <summary>
    /// Neither scene creates this one, so loading LostContext fails.
    /// </summary>
    public sealed class LostDependencies : ContextDependencies;

    public sealed class AppContext() : Context<AppDependencies>("app");

    public sealed class MenuContext() : Context<MenuDependencies>("menu");

    public sealed class IslandContext() : Context<MenuDependencies>("island");

    public sealed class LostContext() : Context<LostDependencies>("lost");

    public abstract class Context<TDependencies>(string name) : GameAreaContext<TDependencies>(_current.Logger, false, false)
        where TDependencies : ContextDependencies
    {
        /// <summary>
        /// The end step is listed before the begin step it depends on, so a recorded order of
        /// begin, end shows that dependencies decide and not the position in the list.
        /// </summary>
        protected override List<LoadingTask> CreateTasks() => PendingTasks =
        [
            new Step(this, name + " end", [new TaskID(name + " begin")]),
            new Step(this, name + " begin", []),
        ];

        private sealed class Step(Context<TDependencies> context, string id, TaskID[] after) : SmallGame.Step(
            context.CompleteTask, context.GenericErrorCallback, id, after)
        {
            /// <summary>
            /// The first dispose action throws, so an "undone" entry shows that one failing action
            /// does not stop the next. Both are registered whatever the value of success.
            /// </summary>
            protected override void OnFinish(bool success)
            {
                context.RegisterDispose(() => throw new InvalidOperationException("broken dispose action"));
                context.RegisterDispose(() => _current.Events.Add("undone: " + TaskId));
            }
        }
    }

    public abstract class Step(LoadingTask.SuccessCallback onSuccess, LoadingTask.ErrorCallback onError, string id, TaskID[] after)
        : LoadingTask(_current.Logger, onSuccess, onError, new TaskID(id), after)
    {
        /// <summary>
        /// Completes a held step from outside, even after a reset has torn down its context.
        /// </summary>
        public void Finish() => OnSuccess();

        protected override void RunLogic()
        {
            // Recorded before the check, so a held step appears in Events as started.
            _current.Events.Add(TaskId.ID);
            if (_current.Held.Contains(TaskId.ID)) _current.Waiting.Add(this);
            else OnSuccess();
        }
    }
}
