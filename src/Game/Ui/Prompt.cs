using Korvex.Engine.Animation;

namespace Korvex.Vantor.System;

/// <summary>
/// A question that covers the game, like a platform's own dialog. It is not a UI state, so it also works before the director exists
/// and while the game quits.
/// </summary>
public abstract class Prompt<TAnswer> : Component
    where TAnswer : struct
{
    private readonly TaskCompletionSource<TAnswer> _answer = new();

    /// <summary>The default value when the prompt is destroyed without an answer; otherwise its caller would wait forever.</summary>
    protected Task<TAnswer> Answered => _answer.Task;

    /// <summary>Called by the buttons.</summary>
    public void Answer(TAnswer answer)
    {
        Destroy(Owner);
        _answer.TrySetResult(answer);
    }

    protected override void OnStarted() => GetComponent<Animator>()?.SetBool("Visible", true);

    protected override void OnDestroyed() => _answer.TrySetResult(default);
}
