namespace Korvex.Engine.Animation;

/// <summary>The running animators of a host, updated once per frame in the order in which they were enabled.</summary>
internal sealed class AnimatorList
{
    private static readonly HostValue<AnimatorList> _current = new(static () => new AnimatorList());

    private readonly List<Animator?> _animators = [];
    private readonly List<Animator> _newlyEnabled = [];
    private int _emptySlots;

    public static AnimatorList Current => _current.Value;

    public void Add(Animator animator)
    {
        _animators.Add(animator);
        _newlyEnabled.Add(animator);
    }

    public void Remove(Animator animator)
    {
        var index = _animators.LastIndexOf(animator);
        if (index < 0) return;
        _animators[index] = null;
        _emptySlots++;
    }

    public void Run()
    {
        if (_emptySlots > 0) _animators.RemoveAll(static a => a is null);
        _emptySlots = 0;
        _newlyEnabled.Clear();
        var count = _animators.Count;
        for (var i = 0; i < count; i++) _animators[i]?.Update(Time.Delta);
    }

    /// <summary>Poses animators enabled after this frame's animation step, so that they are not drawn unposed.</summary>
    public void PoseNewlyEnabled()
    {
        for (var i = 0; i < _newlyEnabled.Count; i++)
            if (_newlyEnabled[i].IsRunning) _newlyEnabled[i].Update(0);
        _newlyEnabled.Clear();
    }
}
