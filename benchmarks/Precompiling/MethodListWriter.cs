/*
 * Turns a list of reflected methods into the bytes of a small .NET assembly. Write drives it: each
 * method becomes a metadata reference whose token is loaded in the body of Methods, and
 * AssemblyDictionary then loads the token of Methods. The ReferenceTo overloads work from method
 * to type to assembly, and the Encode overloads write the signatures they need, calling back for
 * the types inside. All of them add to one MetadataBuilder, so the file can be serialized only
 * after the last reference is made.
 */
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;

namespace Korvex.Benchmarks.Precompiling;

/// <summary>
/// Writes methods in the format of the precompiler's profiles (.mibc): an assembly with a method that loads the token of each. The
/// method AssemblyDictionary names it.
/// </summary>
internal sealed class MethodListWriter
{
    /// <summary>
    /// Loaded as a string in AssemblyDictionary, directly before the token of Methods.
    /// </summary>
    private const string ListName = "Korvex.Vantor;";

    private readonly MetadataBuilder _metadata = new();
    private readonly MethodBodyStreamEncoder _bodies = new(new BlobBuilder());
    /// <summary>
    /// Keyed by simple name, so the first version seen of an assembly serves for all its types.
    /// </summary>
    private readonly Dictionary<string, EntityHandle> _assemblies = [];
    private readonly Dictionary<Type, EntityHandle> _types = [];

    private MethodListWriter()
    {
    }

    public static byte[] Write(IEnumerable<MethodBase> methods)
    {
        var writer = new MethodListWriter();
        var metadata = writer._metadata;
        var name = metadata.GetOrAddString("Generics");
        metadata.AddModule(0, name, metadata.GetOrAddGuid(new Guid("6f0c4f0e-6a0c-4c1c-9c2b-3d1f5f1f8a51")), default, default);
        metadata.AddAssembly(name, new Version(1, 0, 0, 0), default, default, default, default);

        var list = new InstructionEncoder(new BlobBuilder());
        // ReferenceTo adds the metadata rows as a side effect, so this loop fills the tables as
        // well as the code.
        foreach (var method in methods) AddToken(list, writer.ReferenceTo(method));
        var dictionary = new InstructionEncoder(new BlobBuilder());
        dictionary.LoadString(metadata.GetOrAddUserString(ListName));
        // Methods has to be defined first, because its handle is the operand here.
        AddToken(dictionary, writer.Define("Methods", list));
        writer.Define("AssemblyDictionary", dictionary);
        // The metadata format expects <Module> as the first type. Its field and method lists start
        // at row 1, and as the only type definition it owns both methods defined above.
        metadata.AddTypeDefinition(default, default, metadata.GetOrAddString("<Module>"), default, MetadataTokens.FieldDefinitionHandle(1),
            MetadataTokens.MethodDefinitionHandle(1));

        var file = new BlobBuilder();
        new ManagedPEBuilder(PEHeaderBuilder.CreateLibraryHeader(), new MetadataRootBuilder(metadata), writer._bodies.Builder).Serialize(file);
        return file.ToArray();
    }

    /// <summary>
    /// The pop removes the token at once, so the stack stays shallow however many methods are
    /// listed, and the encoder's default stack limit is enough.
    /// </summary>
    private static void AddToken(InstructionEncoder code, EntityHandle token)
    {
        code.OpCode(ILOpCode.Ldtoken);
        code.Token(token);
        code.OpCode(ILOpCode.Pop);
    }

    /// <summary>
    /// The check is needed because GetGenericTypeDefinition throws for a type that is not generic.
    /// </summary>
    private static Type DefinitionOf(Type type) => type.IsGenericType ? type.GetGenericTypeDefinition() : type;

    /// <summary>
    /// Ends the code with a return and adds it as a public static method without parameters or
    /// result. The parameter list can start at row 1 for both methods because no parameter rows are
    /// added.
    /// </summary>
    private MethodDefinitionHandle Define(string name, InstructionEncoder code)
    {
        code.OpCode(ILOpCode.Ret);
        var signature = new BlobBuilder();
        new BlobEncoder(signature).MethodSignature().Parameters(0, static result => result.Void(), static _ => { });
        return _metadata.AddMethodDefinition(MethodAttributes.Public | MethodAttributes.Static, MethodImplAttributes.IL, _metadata.GetOrAddString(name),
            _metadata.GetOrAddBlob(signature), _bodies.AddMethodBody(code), MetadataTokens.ParameterHandle(1));
    }

    /// <summary>
    /// Builds a member reference on the constructed declaring type and, for a generic method, wraps
    /// it in a specification with the type arguments. For List&lt;int&gt;.ConvertAll&lt;string&gt;,
    /// the parent is List&lt;int&gt;, the signature takes Converter&lt;!0, !!0&gt; and returns
    /// List&lt;!!0&gt;, and the specification adds string.
    /// </summary>
    private EntityHandle ReferenceTo(MethodBase method)
    {
        // A reference has the signature of the definition, with its type parameters.
        var definition = method.Module.ResolveMethod(method.MetadataToken)!;
        // Constructors are never generic, and GetGenericArguments throws for them, hence the
        // check.
        var typeArguments = method.IsGenericMethod ? method.GetGenericArguments() : [];
        var parameters = definition.GetParameters();
        var signature = new BlobBuilder();
        new BlobEncoder(signature).MethodSignature(default, typeArguments.Length, !method.IsStatic).Parameters(parameters.Length, result =>
        {
            // A constructor is no MethodInfo and has no return parameter, so it is written as void
            // too.
            if (definition is not MethodInfo { ReturnParameter: var returned } || returned.ParameterType == typeof(void)) result.Void();
            else Encode(returned, result.CustomModifiers(), result.Type);
        }, encoder =>
        {
            foreach (var parameter in parameters)
            {
                var next = encoder.AddParameter();
                Encode(parameter, next.CustomModifiers(), next.Type);
            }
        });
        var reference = _metadata.AddMemberReference(ReferenceTo(method.DeclaringType!), _metadata.GetOrAddString(method.Name), _metadata.GetOrAddBlob(signature));
        // Type arguments of the declaring type are already in the parent of the reference, so only
        // the method's own need a specification.
        if (typeArguments.Length == 0) return reference;
        var instantiation = new BlobBuilder();
        var arguments = new BlobEncoder(instantiation).MethodSpecificationSignature(typeArguments.Length);
        foreach (var argument in typeArguments) Encode(argument, arguments.AddArgument());
        return _metadata.AddMethodSpecification(reference, _metadata.GetOrAddBlob(instantiation));
    }

    /// <summary>
    /// Constructed generics, arrays, pointers and by-ref types become specifications with a
    /// signature; the rest become references by name. An open definition such as List&lt;&gt; must
    /// take the second way: Encode asks for it while writing List&lt;int&gt;, and would otherwise
    /// recurse without end.
    /// </summary>
    private EntityHandle ReferenceTo(Type type)
    {
        if (_types.TryGetValue(type, out var known)) return known;
        if (type.IsConstructedGenericType || type.HasElementType)
        {
            var signature = new BlobBuilder();
            Encode(type, new BlobEncoder(signature).TypeSpecificationSignature());
            return _types[type] = _metadata.AddTypeSpecification(_metadata.GetOrAddBlob(signature));
        }

        // A nested type is scoped by its outer type and has no namespace of its own.
        // Dictionary<,>.Enumerator is thus Enumerator within Dictionary`2, and only the latter
        // names System.Collections.Generic and its assembly.
        var scope = type.DeclaringType is { } outer ? ReferenceTo(DefinitionOf(outer)) : ReferenceTo(type.Assembly.GetName());
        var space = type.IsNested || type.Namespace is null ? default : _metadata.GetOrAddString(type.Namespace);
        return _types[type] = _metadata.AddTypeReference(scope, space, _metadata.GetOrAddString(type.Name));
    }

    private EntityHandle ReferenceTo(AssemblyName assembly)
    {
        if (_assemblies.TryGetValue(assembly.Name!, out var known)) return known;
        // An assembly without a strong name has an empty or null token and gets no key.
        var key = assembly.GetPublicKeyToken() is { Length: > 0 } token ? _metadata.GetOrAddBlob(token) : default;
        return _assemblies[assembly.Name!] = _metadata.AddAssemblyReference(_metadata.GetOrAddString(assembly.Name!), assembly.Version!, default, key, default, default);
    }

    private void Encode(ParameterInfo parameter, CustomModifiersEncoder modifiers, Func<bool, SignatureTypeEncoder> encodeType)
    {
        // A signature is written front to back, and modifiers stand before the type, so they must
        // be added before encodeType is called.
        foreach (var modifier in parameter.GetRequiredCustomModifiers()) modifiers.AddModifier(ReferenceTo(modifier), isOptional: false);
        foreach (var modifier in parameter.GetOptionalCustomModifiers()) modifiers.AddModifier(ReferenceTo(modifier), isOptional: true);
        var type = parameter.ParameterType;
        // By-ref is a flag of the parameter here, not part of its type: int& is written as the
        // flag and then int.
        Encode(type.IsByRef ? type.GetElementType()! : type, encodeType(type.IsByRef));
    }

    private void Encode(Type type, SignatureTypeEncoder encoder)
    {
        // The order of the tests matters. A void pointer comes before other pointers because void
        // alone would fall to the last branch and be written as a named type. Enums are not
        // primitive and do end there, as value types.
        if (type.IsPointer && type.GetElementType() == typeof(void)) encoder.VoidPointer();
        else if (type.IsPointer) Encode(type.GetElementType()!, encoder.Pointer());
        else if (type.IsSZArray) Encode(type.GetElementType()!, encoder.SZArray());
        else if (type.IsArray) encoder.Array(element => Encode(type.GetElementType()!, element), shape => shape.Shape(type.GetArrayRank(), [], []));
        else if (type.IsGenericTypeParameter) encoder.GenericTypeParameter(type.GenericParameterPosition);
        else if (type.IsGenericMethodParameter) encoder.GenericMethodTypeParameter(type.GenericParameterPosition);
        else if (type.IsGenericType)
        {
            // Also covers a definition that mentions itself: within List<T>, the arguments of
            // List<T> are its own parameters, so the recursion writes !0.
            var arguments = encoder.GenericInstantiation(ReferenceTo(type.GetGenericTypeDefinition()), type.GetGenericArguments().Length, type.IsValueType);
            foreach (var argument in type.GetGenericArguments()) Encode(argument, arguments.AddArgument());
        }
        else if (type == typeof(object)) encoder.Object();
        else if (type == typeof(string)) encoder.String();
        else if (type == typeof(nint)) encoder.IntPtr();
        else if (type == typeof(nuint)) encoder.UIntPtr();
        else if (type.IsPrimitive) encoder.PrimitiveType(Enum.Parse<PrimitiveTypeCode>(type.Name));
        else encoder.Type(ReferenceTo(type), type.IsValueType);
    }
}
