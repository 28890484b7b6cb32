using System.Collections.Immutable;
using System.Reflection;
using Nimbral.Common.Balancing.Model;
using ProtoBuf.Meta;

namespace Nimbral.Common.Protobuf;

/// <summary>
/// Holds the one model by which all bodies are written and read. Libraries with further records register before
/// the first use; from then on the model is fixed.
/// </summary>
public static class FormatterUtil
{
    private static readonly Lazy<TypeModel> _model = new(CreateTypeModel);
    private static ImmutableHashSet<Assembly> _assemblies = [typeof(AbstractResource).Assembly];

    public static IReadOnlySet<Assembly> Assemblies => _assemblies;

    /// <summary>The shared model. A faulty declaration fails here, on the first read and on every later one.</summary>
    public static TypeModel ModelValue => _model.Value;

    public static void RegisterAssembly(Assembly library) =>
        ImmutableInterlocked.Update(ref _assemblies, assemblies => assemblies.Add(library));

    private static TypeModel CreateTypeModel()
    {
        var model = Generator.Generate(_assemblies);
        model.UseImplicitZeroDefaults = false;

        // Each record is prepared at its first use, one at a time. The usual 5 seconds can run out while many requests
        // meet a freshly started backend on a busy machine.
        model.MetadataTimeoutMilliseconds = 60_000;
        return model;
    }
}
