using Korvex.Quendel.Audio.AudioEventHandler;
using Korvex.Quendel.Audio.AudioManager;

namespace Korvex.Vantor.Global.Audio;

/// <summary>Plays the event "Click" for every button and "Toggle" for every toggle that the player operates, on any screen.</summary>
public sealed class ControlSounds : Component
{
    [Authored] private AudioEventHandler _handler = null!;

    protected override void OnEnabled() => Selectable.Operated += Play;

    protected override void OnDisabled() => Selectable.Operated -= Play;

    private void Play(Selectable control)
    {
        // There is no manager before the audio step, or after a button has restarted the game.
        if (QuendelContainer.HasBind<IAudioManager>()) _handler.PlayAudioEvent(control is Toggle ? "Toggle" : "Click");
    }
}
