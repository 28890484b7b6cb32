namespace Korvex.Vantor.System.Logging;

/// <summary>Gives every class of the game its logger, named after the class so that log rules can filter by namespace.</summary>
public static class LoggerProvider
{
    public static ILogger Get(Type type) => new LogLibraryAdapter(type);

    public static ILogger Get<T>() => Get(typeof(T));
}
