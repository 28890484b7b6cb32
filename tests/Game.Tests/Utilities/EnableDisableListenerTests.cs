/*
 * Checks that the listener reports enabling and disabling with a delay, in the order they
 * happened, even if the object is inactive again when the events are delivered.
 */
using Korvex.Engine;
using Korvex.Quendel.Core;
using Korvex.Vantor.Global.EventListener;

namespace Korvex.Vantor.Tests.Utilities;

public sealed class EnableDisableListenerTests
{
    [Fact]
    public void Both_events_arrive_a_frame_later_although_the_object_is_off_by_then()
    {
        using var host = new TestHost();
        var heard = new List<string>();
        var owner = new SceneObject("Listener");
        var listener = owner.AddComponent<OnEnableDisableEventListener>();
        listener.OnEnabled += () => heard.Add("on");
        listener.OnDisabled += () => heard.Add("off");
        // This first switch-off, made before a routine runner is bound, must leave no event: the
        // final list holds a single pair.
        owner.SetActive(false);
        QuendelContainer.Bind<IRoutineRunner>(RoutineRunner.Instance);

        owner.SetActive(true);
        owner.SetActive(false);
        Assert.Empty(heard);
        host.Run(2);

        Assert.Equal(["on", "off"], heard);
    }
}
