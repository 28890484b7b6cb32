namespace Korvex.Engine.Content;

/// <summary>One fault of a content file.</summary>
public sealed record ContentProblem(ContentPlace Place, string Message)
{
    public override string ToString() => $"{Place}: {Message}";
}

/// <summary>Collects the faults found while content is read. Reading goes on; what is faulty stays unset.</summary>
public sealed class ContentProblems(Action<ContentProblem>? whenFound = null)
{
    private readonly List<ContentProblem> _all = [];

    public IReadOnlyList<ContentProblem> All => _all;

    /// <summary>Before a file is read again: a fault that is still there counts anew.</summary>
    public void Forget(string file) => _all.RemoveAll(p => p.Place.File == file);

    public void Report(ContentPlace place, string message)
    {
        var problem = new ContentProblem(place, message);
        if (_all.Contains(problem)) return;
        _all.Add(problem);
        whenFound?.Invoke(problem);
    }
}
