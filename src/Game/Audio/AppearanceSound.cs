using Korvex.Quendel.Audio.AudioEventHandler;

namespace Korvex.Vantor.Global.Audio;

/// <summary>
/// Plays an audio event when its object appears. Objects that appear in the same frame, such as a row of prizes, share one sound:
/// copies of a clip that start together add up to a much louder one.
/// </summary>
public sealed class AppearanceSound : Component
{
    private static readonly HostValue<long> _lastFrame = new(static () => -1);

    [Authored] private AudioEventHandler _handler = null!;
    [Authored] private string _event = "";

    private bool _hasAppeared;

    protected override void OnEnabled() => _hasAppeared = true;

    protected override void OnLateUpdate()
    {
        if (!_hasAppeared) return;
        _hasAppeared = false;
        if (_lastFrame.Value == Time.Frame) return;
        _lastFrame.Value = Time.Frame;
        _handler.PlayAudioEvent(_event);
    }
}
