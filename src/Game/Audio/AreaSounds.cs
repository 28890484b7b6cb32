using Korvex.Quendel.Audio.AudioEventHandler;

namespace Korvex.Vantor.Global.Audio;

/// <summary>
/// Plays audio events, such as music or a soundscape, from the moment its area has loaded until it is left. Outside the game, in
/// previews and tools, no area initializes it and it stays silent.
/// </summary>
public sealed class AreaSounds : ControllerComponent, IController
{
    [Authored] private AudioEventHandler _handler = null!;
    [Authored] private List<string> _events = [];

    private bool _isPlaying;

    public void InitializeController(ServiceLocator services)
    {
        _isPlaying = true;
        foreach (var name in _events) _handler.PlayAudioEvent(name);
    }

    public void Dispose()
    {
        if (!_isPlaying) return;
        _isPlaying = false;
        foreach (var name in _events) _handler.StopAudioEvent(name);
    }

    protected override void OnDestroyed() => Dispose();
}
