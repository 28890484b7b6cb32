using System.Reflection;

namespace Korvex.Engine;

/// <summary>The program and engine version strings, for handshakes, logs and reports.</summary>
public static class Versions
{
    public static string Program { get; } = Read(Assembly.GetEntryAssembly());

    public static string Engine { get; } = Read(typeof(Versions).Assembly);

    private static string Read(Assembly? assembly) =>
        assembly?.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "";
}
