using Korvex.Engine;

namespace Korvex.Quendel.Core.Utilities;

/// <summary>Finds the active object with a tag and caches it until it is destroyed. Not used by the game.</summary>
public sealed class TagFinder
{
    private readonly Dictionary<string, SceneObject?> _taggedSceneObjects = [];

    public SceneObject? GetObjectWithTag(string? tagToFind)
    {
        if (string.IsNullOrEmpty(tagToFind)) return null;
        if (_taggedSceneObjects.TryGetValue(tagToFind, out var known) && !EngineObject.IsMissing(known)) return known;
        return _taggedSceneObjects[tagToFind] = Find.WithTag(tagToFind);
    }
}
