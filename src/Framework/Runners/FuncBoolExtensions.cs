namespace Korvex.Quendel.Core;

/// <summary>Lets asynchronous code await a condition: <c>await new Func&lt;bool&gt;(() => isReady)</c>.</summary>
public static class FuncBoolExtensions
{
    public static PredicateAwaiter GetAwaiter(this Func<bool> predicate) => new(predicate);
}
