using System.Diagnostics.Tracing;
using System.Reflection;

namespace Korvex.Benchmarks.Precompiling;

/// <summary>
/// Lists the generic methods that are compiled while the game runs. Published builds precompile what the list names: the compiler
/// does not find framework code over our own types by itself if it is called through an interface, as in a query or an async method.
/// </summary>
internal sealed class GenericsRecorder : EventListener
{
    private const string Runtime = "Microsoft-Windows-DotNETRuntime";
    private const EventKeywords CompiledMethods = (EventKeywords)0x10;
    private const string TestAssemblies = "Support.";

    // The fields of a method's event, and the bits of its flags.
    private const int Method = 0;
    private const int Flags = 5;
    private const int IsDynamic = 1;
    private const int IsGeneric = 2;
    private const int TierShift = 7;
    private const int FirstTier = 2;
    private const int LastFirstTier = 3;

    private readonly HashSet<nint> _methods = [];

    /// <summary>Ends the recording and writes the list.</summary>
    public void Save(string file)
    {
        Dispose();
        nint[] recorded;
        lock (_methods) recorded = [.. _methods];
        var methods = recorded.Select(Find).Where(static method => !AssembliesOf(method).Any(IsTestCode)).ToList();
        File.WriteAllBytes(file, MethodListWriter.Write(methods));
        Console.WriteLine($"{methods.Count} generic methods were compiled at run time.");
    }

    protected override void OnEventSourceCreated(EventSource eventSource)
    {
        if (eventSource.Name == Runtime) EnableEvents(eventSource, EventLevel.Verbose, CompiledMethods);
    }

    protected override void OnEventWritten(EventWrittenEventArgs eventData)
    {
        if (eventData.EventName?.StartsWith("MethodLoadVerbose", StringComparison.Ordinal) != true) return;
        var flags = Convert.ToInt32(eventData.Payload![Flags]);
        if ((flags & (IsDynamic | IsGeneric)) != IsGeneric || (flags >> TierShift & 7) is < FirstTier or > LastFirstTier) return;
        lock (_methods) _methods.Add((nint)Convert.ToUInt64(eventData.Payload[Method]));
    }

    /// <summary>The public look-up also needs the declaring type, which the event names only in words.</summary>
    private static MethodBase Find(nint id)
    {
        const BindingFlags Hidden = BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance;
        var handle = typeof(RuntimeMethodHandle).GetFields(Hidden).Single(static field => !field.IsStatic).GetValue(RuntimeMethodHandle.FromIntPtr(id));
        var find = typeof(object).GetType().GetMethods(Hidden).Single(static method => method.Name == "GetMethodBase" && method.GetParameters().Length == 1);
        return (MethodBase)find.Invoke(null, [handle])!;
    }

    private static bool IsTestCode(Assembly assembly) =>
        assembly == typeof(GenericsRecorder).Assembly || assembly.GetName().Name!.StartsWith(TestAssemblies, StringComparison.Ordinal);

    private static IEnumerable<Assembly> AssembliesOf(MethodBase method) =>
        AssembliesOf(method.DeclaringType!).Concat(method.IsGenericMethod ? method.GetGenericArguments().SelectMany(AssembliesOf) : []);

    private static IEnumerable<Assembly> AssembliesOf(Type type) => type.GetGenericArguments().SelectMany(AssembliesOf).Append(type.Assembly);
}
