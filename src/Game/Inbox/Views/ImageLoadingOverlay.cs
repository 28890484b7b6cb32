using Korvex.Engine.Animation;

namespace Korvex.Vantor.Meta.MessageInbox.DisplayElements;

/// <summary>Covers an image until it has loaded. Not used by the game.</summary>
public sealed class ImageLoadingOverlay : Component
{
    [Authored] private Animator _animator = null!;

    public void FinishLoading() => _animator.SetBool("Hide", true);
}
