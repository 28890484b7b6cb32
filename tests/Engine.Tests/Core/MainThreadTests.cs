/*
 * Checks that callbacks posted to a host's main-thread context, before or after the host is
 * disposed, do not keep their state object reachable.
 */
using System.Runtime.CompilerServices;

namespace Korvex.Engine.Tests;

public sealed class MainThreadTests
{
    [Fact]
    public void The_context_of_a_closed_host_keeps_no_callback_alive()
    {
        var host = new TestHost();
        var context = host.Host.MainThread;
        var postedBefore = Post(context);

        host.Dispose();
        var postedAfter = Post(context);
        GC.Collect();

        Assert.Equal((false, false), (postedBefore.IsAlive, postedAfter.IsAlive));
        GC.KeepAlive(context);
    }

    /// <summary>
    /// Inlining could leave the state object reachable from the test's own stack frame, and the
    /// collection would not free it.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference Post(MainThread context)
    {
        var state = new object();
        context.Post(static _ => { }, state);
        return new WeakReference(state);
    }
}
