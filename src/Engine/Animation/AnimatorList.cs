namespace Korvex.Engine.Animation;

/// <summary>The running animators of a host, stepped once a frame in the order in which they were switched on.</summary>
internal sealed class AnimatorList
{
    private static readonly HostValue<AnimatorList> _current = new(static () => new AnimatorList());

    private readonly List<Animator?> _animators = [];
    private readonly List<Animator> _fresh = [];
    private int _holes;

    public static AnimatorList Current => _current.Value;

    public void Add(Animator animator)
    {
        _animators.Add(animator);
        _fresh.Add(animator);
    }

    public void Remove(Animator animator)
    {
        var index = _animators.LastIndexOf(animator);
        if (index < 0) return;
        _animators[index] = null;
        _holes++;
    }

    public void Run()
    {
        if (_holes > 0) _animators.RemoveAll(static a => a is null);
        _holes = 0;
        _fresh.Clear();
        var count = _animators.Count;
        for (var i = 0; i < count; i++) _animators[i]?.Update(Time.Delta);
    }

    /// <summary>What was switched on after the frame's animation step takes its first pose before it is seen.</summary>
    public void PoseFresh()
    {
        for (var i = 0; i < _fresh.Count; i++)
            if (_fresh[i].IsRunning) _fresh[i].Update(0);
        _fresh.Clear();
    }
}
