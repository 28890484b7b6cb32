namespace Korvex.Engine.Content;

/// <summary>Resolves object paths within one file: relative to an object, or to the file's root if they start with a slash.</summary>
internal sealed class ObjectPaths(IReadOnlyList<SceneObject> roots, bool isScene, ContentProblems problems)
{
    public SceneObject? Find(ContentNode path, SceneObject from) => Find(path, path.Text, from);

    /// <summary>Reports a problem and returns null if the path is unresolved or ambiguous.</summary>
    public SceneObject? Find(ContentNode at, string path, SceneObject from)
    {
        var found = Follow(path, from, out var problem);
        if (found is null) problems.Report(at.Place, problem);
        return found;
    }

    public SceneObject? Follow(string path, SceneObject from, out string problem)
    {
        var next = path.StartsWith('/') ? isScene ? null : roots[0] : from;
        problem = $"'{path}' names no object";
        foreach (var name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            if (name == ".") continue;
            if (name == "..")
            {
                if (next is null || (next.Parent is null && !isScene)) return null;
                next = next.Parent;
                continue;
            }

            var level = next?.Children ?? roots;
            next = null;
            foreach (var child in level)
            {
                if (child.Name != name) continue;
                if (next is not null)
                {
                    problem = $"'{path}' is ambiguous: there are two objects named {name}";
                    return null;
                }

                next = child;
            }

            if (next is not null) continue;
            problem = $"'{path}' not found: there is no {name}";
            return null;
        }

        return next;
    }
}
