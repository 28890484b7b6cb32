/*
 * Checks by forced garbage collection that objects the game has finished with can be freed. One
 * test plays the same round of visits repeatedly and lets a LeakDetector compare what each round
 * leaves behind. The others cover a closed host, watched through a weak reference, and the path
 * text that a leak report prints.
 */
using System.Runtime.CompilerServices;
using Korvex.Engine;
using Korvex.Quendel.Core;

namespace Korvex.Vantor.EndToEnd.WholeGame;

/// <summary>Screens, areas and whole games can be garbage-collected once they are left.</summary>
public sealed class MemoryTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Visits_leave_no_destroyed_components_behind(bool withSoftResets)
    {
        using var game = new PlayedGame(flavour: BuildFlavour.Release, startTime: new DateTimeOffset(2026, 3, 2, 8, 1, 0, TimeSpan.Zero));
        game.StartInMenu();
        // With 2 rounds allowed, only the third can fail: a component must have destroyed
        // instances from three different rounds.
        var leaks = new LeakDetector(maxRoundsKept: 2);

        for (var round = 0; round < 3; round++)
        {
            foreach (var tab in (string[])["Voting", "Leaderboards", "Shop", "Player", "Home"]) game.OpenTab(tab);
            // Components must be tracked while they still exist, so this call precedes the
            // challenge and the next one precedes leaving it.
            leaks.Track();
            game.EnterChallenge("Valley");
            game.Host.Run(30);
            leaks.Track();
            game.Ui.Press("Scenario_TopPanel/Content/Back");
            game.WaitForMenu();
            if (withSoftResets)
            {
                game.Restart();
                game.StartInMenu();
            }

            game.Host.RunUntil(static () => !ExternalWork.IsPending);
            Assert.Empty(leaks.EndRound());
        }
    }

    [Fact]
    public void No_static_value_keeps_a_closed_host_alive()
    {
        var value = new HostValue<int>(static () => 1);
        var host = RunHost(value);

        GC.Collect();

        Assert.False(host.IsAlive);
        // The value stays reachable during the collection, so the assertion covers what it holds
        // too.
        GC.KeepAlive(value);
    }

    [Fact]
    public void A_leak_report_names_the_fields_that_hold_the_object()
    {
        using var test = new TestHost();
        var held = new SceneObject("Held");
        QuendelContainer.Bind<IList<SceneObject>>(new List<SceneObject> { held });
        EngineObject.DestroyNow(held);

        Assert.Matches(@"^QuendelContainer\._bindings .* > _items \(SceneObject\[\]\) > \[\] \(SceneObject\)$", ReferencePath.To(held));
    }

    /// <summary>
    /// Inlining could leave the host in a slot of the caller's frame and keep it alive.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference RunHost(HostValue<int> value)
    {
        using var test = new TestHost();
        value.Value++;
        return new WeakReference(test.Host);
    }
}
