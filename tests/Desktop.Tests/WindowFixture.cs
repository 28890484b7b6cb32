using System.Collections.Concurrent;
using System.Runtime.ExceptionServices;

[assembly: AssemblyFixture(typeof(Korvex.Engine.Desktop.Tests.WindowFixture))]

namespace Korvex.Engine.Desktop.Tests;

/// <summary>
/// The one window for all tests, as a program has only one: finalizers that run later would free the GPU handles of a second one.
/// A window belongs to the thread that opened it, and tests run on any.
/// </summary>
public sealed class WindowFixture : IDisposable
{
    public const string Title = "Tests";

    private readonly BlockingCollection<Action> _work = [];
    private readonly Thread _thread;
    private DesktopHost? _window;

    public WindowFixture()
    {
        _thread = new Thread(() =>
        {
            foreach (var work in _work.GetConsumingEnumerable()) work();
        });
        _thread.Start();
        Do(() => _window = DesktopHost.Open(new DesktopOptions(Title) { Width = 320, Height = 180, VSync = false, HasSound = false, ChecksGraphics = true }));
    }

    /// <summary>A host in the window, without any scene, that ends with the test.</summary>
    public void Run(Action<WindowTest> test) => Do(() =>
    {
        using var run = new WindowTest(_window!);
        test(run);
        Assert.DoesNotContain(run.Errors, static error => error.StartsWith("Graphics driver", StringComparison.Ordinal));
    });

    public void Dispose()
    {
        Do(() => _window?.Dispose());
        _work.CompleteAdding();
        _thread.Join();
    }

    private void Do(Action work)
    {
        ExceptionDispatchInfo? fault = null;
        using var done = new ManualResetEventSlim();
        _work.Add(() =>
        {
            try
            {
                work();
            }
            catch (Exception exception)
            {
                fault = ExceptionDispatchInfo.Capture(exception);
            }

            done.Set();
        });
        done.Wait();
        fault?.Throw();
    }
}
