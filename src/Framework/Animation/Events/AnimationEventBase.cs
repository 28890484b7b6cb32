using System.Globalization;
using Korvex.Engine;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.Gameplay.AnimationEventHandler;

/// <summary>
/// Base of the components whose methods are called by clip events. Each acts on its own authored list of targets; a selector is
/// an index into that list or the name of a target's object.
/// </summary>
public abstract class AnimationEventBase : Component
{
    private protected static bool TryParseInteger(string text, out int value) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);

    /// <summary>The existing entries that match a selector.</summary>
    private protected static List<T> Select<T>(List<T?> entries, string selector)
        where T : EngineObject
    {
        var candidates = TryParseInteger(selector, out var index)
            ? [entries.ElementAtOrDefault(index)]
            : entries.FindAll(entry => entry?.Name == selector);
        return [.. candidates.OfType<T>().Where(static entry => !entry.IsDestroyed)];
    }

    /// <summary>Like <see cref="Select"/>, but warns if nothing matches. <paramref name="noun"/> names an entry in the warning.</summary>
    private protected List<T> SelectOrWarn<T>(List<T?> entries, string? selector, string operation, string noun)
        where T : EngineObject
    {
        if (string.IsNullOrEmpty(selector))
        {
            Warn(operation, "Parameter string is empty!");
            return [];
        }

        var selected = Select(entries, selector);
        if (selected.Count == 0)
            Warn(operation, TryParseInteger(selector, out var index) ? $"{noun}s[{index}] is missing!" : $"{noun} '{selector}' is missing!");
        return selected;
    }

    /// <summary>All existing entries, with a warning for each missing one.</summary>
    private protected List<T> SelectAll<T>(List<T?> entries, string operation, string noun)
        where T : EngineObject
    {
        var selected = new List<T>();
        for (var i = 0; i < entries.Count; i++)
        {
            if (entries[i] is { IsDestroyed: false } entry) selected.Add(entry);
            else Warn(operation, $"{noun}s[{i}] is missing!");
        }

        return selected;
    }

    private protected void Warn(string operation, string problem) => QuendelLogger.Instance.Warn(LogFormat(operation, problem), Owner);

    /// <summary>The logger treats the result as a format string, so braces in authored names are escaped.</summary>
    private protected string LogFormat(string operation, string problem) =>
        $"{GetType().FullName} - {operation}: {problem}".Replace("{", "{{").Replace("}", "}}");
}
