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
    /// <summary>The assembly of precompiled serializers in a published program, and its model class.</summary>
    public const string PrecompiledName = "Nimbral.Serializers";

    private static readonly Lazy<TypeModel> _model = new(CreateTypeModel);
    private static ImmutableHashSet<Assembly> _assemblies = [typeof(AbstractResource).Assembly];

    public static IReadOnlySet<Assembly> Assemblies => _assemblies;

    /// <summary>The shared model. An invalid contract throws here, on every access.</summary>
    public static TypeModel ModelValue => _model.Value;

    public static void RegisterAssembly(Assembly library) =>
        ImmutableInterlocked.Update(ref _assemblies, assemblies => assemblies.Add(library));

    private static TypeModel CreateTypeModel()
    {
        // Generating and compiling the serializers at run time takes a fifth of the processor time of a start.
        if (LoadPrecompiledModel() is { } precompiled) return precompiled;
        var model = Generator.Generate(_assemblies);
        model.UseImplicitZeroDefaults = false;

        // Each type is prepared on first use, under a lock. The default 5 seconds can expire when many requests hit a
        // freshly started backend on a busy machine.
        model.MetadataTimeoutMilliseconds = 60_000;
        return model;
    }

    /// <summary>Returns null in an unpublished program, and if the precompiled serializers lack a registered assembly.</summary>
    private static TypeModel? LoadPrecompiledModel()
    {
        var file = Path.Combine(AppContext.BaseDirectory, PrecompiledName + ".dll");
        if (!File.Exists(file)) return null;
        var library = Assembly.LoadFrom(file);
        var contained = library.GetReferencedAssemblies().Select(static reference => reference.Name).ToHashSet();
        return _assemblies.All(known => contained.Contains(known.GetName().Name))
            ? (TypeModel)Activator.CreateInstance(library.GetType(PrecompiledName, throwOnError: true)!)!
            : null;
    }
}
