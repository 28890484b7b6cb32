using System.Reflection;

namespace Korvex.Engine;

/// <summary>What the program and its engine layer call themselves, for greetings, logs and reports.</summary>
public static class Versions
{
    public static string Program { get; } = Read(Assembly.GetEntryAssembly());

    public static string Engine { get; } = Read(typeof(Versions).Assembly);

    private static string Read(Assembly? assembly) =>
        assembly?.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "";
}
