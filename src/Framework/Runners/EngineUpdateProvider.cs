/*
 * Calls Update on the registered objects once per frame. The set holds the current registrations
 * and rejects duplicates, while the loop runs over a list copied from it, so objects may register
 * or deregister from within their own Update. A flag set by each real change tells when the list
 * must be rebuilt.
 */
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.Core.Utilities;

namespace Korvex.Quendel.Core;

/// <inheritdoc/>
public sealed class EngineUpdateProvider : ComponentSingletonTemplate<EngineUpdateProvider>, IUpdateProvider
{
    private readonly HashSet<IUpdateable> _registrees = [];
    private readonly List<IUpdateable> _registreesIterationCopy = [];
    private bool _registreesChanged;

    public bool Register(IUpdateable registree)
    {
        if (!_registrees.Add(registree)) return false;
        _registreesChanged = true;
        return true;
    }

    public bool Deregister(IUpdateable registree)
    {
        if (!_registrees.Remove(registree)) return false;
        _registreesChanged = true;
        return true;
    }

    protected override void OnUpdate()
    {
        UpdateIterationCopy();
        // Declared outside the try block so that the handler can name the object that threw.
        var i = 0;
        try
        {
            // An object deregistered by an earlier one in this pass is still called once more, as
            // the list stays unchanged until the loop ends.
            for (; i < _registreesIterationCopy.Count; i++) _registreesIterationCopy[i].Update();
        }
        catch (Exception exception)
        {
            QuendelLogger.Instance.Fatal(
                exception, "IUpdateable of type {0} threw an exception", _registreesIterationCopy[i].GetType());
            // Rethrowing ends the pass, so the objects after the failing one are not updated in
            // this frame.
            throw;
        }

        // Releases the objects that deregistered during this pass.
        UpdateIterationCopy();
    }

    private void UpdateIterationCopy()
    {
        if (!_registreesChanged) return;
        _registreesIterationCopy.Clear();
        _registreesIterationCopy.AddRange(_registrees);
        _registreesChanged = false;
    }
}
