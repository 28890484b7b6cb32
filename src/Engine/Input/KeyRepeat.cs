namespace Korvex.Engine.Input;

/// <summary>Auto-repeat for a held key, as in a text editor.</summary>
internal struct KeyRepeat(Key key)
{
    private const float InitialDelay = 0.4f;
    private const float RepeatInterval = 0.035f;

    private float _wait;

    /// <summary>Call once per frame; true when the key fires.</summary>
    public bool Fires()
    {
        if (Keyboard.WentDown(key))
        {
            _wait = InitialDelay;
            return true;
        }

        if (!Keyboard.IsHeld(key)) return false;
        _wait -= Time.UnscaledDelta;
        if (_wait > 0) return false;
        _wait += RepeatInterval;
        return true;
    }
}
