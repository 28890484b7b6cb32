using System.Collections.Immutable;
using System.Reflection;
using Nimbral.Common.Balancing.Model;
using ProtoBuf.Meta;

namespace Nimbral.Common.Protobuf;

/// <summary>
/// Holds the shared protobuf type model. Assemblies with additional contracts must register before first use; after that
/// the model is frozen.
/// </summary>
public static class FormatterUtil
{
    private static readonly Lazy<TypeModel> _model = new(CreateTypeModel);
    private static ImmutableHashSet<Assembly> _assemblies = [typeof(AbstractResource).Assembly];

    public static IReadOnlySet<Assembly> Assemblies => _assemblies;

    /// <summary>The shared model. An invalid contract throws here, on every access.</summary>
    public static TypeModel ModelValue => _model.Value;

    public static void RegisterAssembly(Assembly library) =>
        ImmutableInterlocked.Update(ref _assemblies, assemblies => assemblies.Add(library));

    private static TypeModel CreateTypeModel()
    {
        var model = Generator.Generate(_assemblies);
        model.UseImplicitZeroDefaults = false;

        // Each type is prepared on first use, under a lock. The default 5 seconds can expire when many requests hit a
        // freshly started backend on a busy machine.
        model.MetadataTimeoutMilliseconds = 60_000;
        return model;
    }
}
