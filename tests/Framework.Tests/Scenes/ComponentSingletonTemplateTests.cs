/*
 * Tests how ComponentSingletonTemplate finds, creates and guards its one instance. Reading
 * Instance returns an existing component, makes one in the persistent scene if there is none, or
 * gives null for an abstract class, while quitting, or when two inactive candidates exist. Each
 * test opens its own TestHost; Conductor is the concrete subject and Performer the abstract one.
 */
using Korvex.Engine;
using Korvex.Library.Logging;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Utilities;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Scenes;

public sealed class ComponentSingletonTemplateTests
{
    [Fact]
    public void The_first_instance_survives_scene_loads_and_later_ones_are_destroyed()
    {
        var scenes = new CodeScenes().Add("First", assembly => assembly.Add<Conductor>(assembly.Create("Conductor")));
        using var test = new TestHost(scenes: scenes);
        var first = Conductor.Instance;

        // Loading the scene builds another Conductor, which must give way to the first one.
        Engine.Scenes.Load("First", SceneMode.Single);
        test.Run(2);

        Assert.Same(first, Conductor.Instance);
        Assert.False(EngineObject.IsMissing(first));
        Assert.Equal(1, first!.Awakenings);
        Assert.Single(Find.All<Conductor>(includePersistent: true));
    }

    [Fact]
    public void An_instance_is_created_when_no_scene_has_one()
    {
        using var test = new TestHost();

        var made = Conductor.Instance;

        Assert.Equal("(singleton) Conductor", made!.Owner.Name);
        Assert.Same(Engine.Scenes.Persistent, made.Owner.Scene);
        Assert.Same(made, Conductor.Instance);
    }

    [Fact]
    public void There_is_no_instance_of_an_abstract_class_before_a_scene_has_one()
    {
        using var test = new TestHost();
        // An abstract class cannot be instantiated, so the answer is null and not an exception.
        Assert.Null(Performer.Instance);
    }

    [Fact]
    public void No_instance_is_created_while_quitting()
    {
        using var test = new TestHost();
        test.Host.Quit();
        Assert.Null(Conductor.Instance);
    }

    [Fact]
    public void Two_inactive_instances_are_an_error()
    {
        using var test = new TestHost(assembly =>
        {
            for (var i = 0; i < 2; i++)
            {
                var sleeper = assembly.Create("Sleeper");
                // The owner is inactive before it gets its component, so neither Conductor is
                // added to an active object.
                sleeper.SetActive(false);
                assembly.Add<Conductor>(sleeper);
            }
        });
        var logger = new RecordingLogger();
        QuendelContainer.Bind<ILogger>(logger);

        Assert.Null(Conductor.Instance);
        Assert.StartsWith("Error [Singleton] Something went really wrong", Assert.Single(logger.Lines));
        // Both owners are called Sleeper, so the Conductor at the end of the message is the name
        // of the type.
        Assert.EndsWith("  Conductor", logger.Lines[0]);
    }

    private sealed class Conductor : ComponentSingletonTemplate<Conductor>
    {
        public int Awakenings { get; private set; }

        protected override void SingletonAwake() => Awakenings++;
    }

    private abstract class Performer : ComponentSingletonTemplate<Performer>;
}
