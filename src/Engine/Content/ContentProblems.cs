namespace Korvex.Engine.Content;

/// <summary>An error in a content file.</summary>
public sealed record ContentProblem(ContentLocation Place, string Message)
{
    public override string ToString() => $"{Place}: {Message}";
}

/// <summary>Collects errors found while reading content. Reading continues, and invalid values stay unset.</summary>
public sealed class ContentProblems(Action<ContentProblem>? whenFound = null)
{
    private readonly List<ContentProblem> _all = [];

    public IReadOnlyList<ContentProblem> All => _all;

    /// <summary>Clears a file's errors before a reload, so that remaining ones are reported again.</summary>
    public void Forget(string file) => _all.RemoveAll(p => p.Place.File == file);

    public void Report(ContentLocation place, string message)
    {
        var problem = new ContentProblem(place, message);
        if (_all.Contains(problem)) return;
        _all.Add(problem);
        whenFound?.Invoke(problem);
    }
}
