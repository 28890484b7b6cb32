using Korvex.Engine.Animation;
using Handler = Korvex.Quendel.Audio.AudioEventHandler.AudioEventHandler;

namespace Korvex.Quendel.Audio.AudioManager;

/// <summary>Plays events of the audio event handler on the animator's object when a state is entered or left.</summary>
public sealed class AudioStateMachineBehaviour : StateBehaviour
{
    private List<AudioEventPlay> _audioEventsToPlay = [];

    /// <summary>When an event plays, relative to the animator state.</summary>
    public enum PlayType
    {
        OnEnter = 0,
        OnExit = 1,
        WhileInState = 2,
    }

    // All animators of one controller share this instance, so the handler is looked up each time and not kept.
    public override void OnEnter(Animator animator)
    {
        if (!animator.TryGetComponent<Handler>(out var handler)) return;
        foreach (var (name, playType) in _audioEventsToPlay)
        {
            if (playType != PlayType.OnExit) handler.PlayAudioEvent(name);
        }
    }

    public override void OnExit(Animator animator)
    {
        if (!animator.TryGetComponent<Handler>(out var handler)) return;
        foreach (var (name, playType) in _audioEventsToPlay)
        {
            if (playType == PlayType.OnExit) handler.PlayAudioEvent(name);
            else if (playType == PlayType.WhileInState) handler.StopAudioEvent(name);
        }
    }

    /// <summary>An event and when it plays.</summary>
    public record struct AudioEventPlay(string AudioEventName, PlayType PlayType);
}
