namespace Korvex.Engine.Graphics;

/// <summary>
/// A level-of-detail group: selects renderers by the camera's distance from this object. Beyond the last distance nothing is
/// drawn.
/// </summary>
public sealed class DetailGroup : Component
{
    [Authored] private List<Level> _levels = [];

    public IReadOnlyList<Level> Levels => _levels;

    public void SetLevels(IReadOnlyList<Level> levels)
    {
        _levels = [.. levels];
        if (IsActiveAndEnabled) Apply();
    }

    protected override void OnEnabled() => Apply();

    protected override void OnDisabled()
    {
        foreach (var level in _levels)
            foreach (var renderer in level.Renderers)
                renderer.SetDetail(null, 0, null);
    }

    private void Apply()
    {
        var distances = new DetailLevels([.. _levels.Select(static l => l.Distance)]);
        foreach (var renderer in _levels.SelectMany(static l => l.Renderers).Distinct())
        {
            var mask = 0;
            for (var i = 0; i < _levels.Count; i++)
                if (_levels[i].Renderers.Contains(renderer)) mask |= 1 << i;
            renderer.SetDetail(distances, mask, Transform);
        }
    }

    /// <summary>The renderers shown up to a distance.</summary>
    public sealed class Level
    {
        public float Distance;
        public List<MeshRenderer> Renderers = [];
    }
}
