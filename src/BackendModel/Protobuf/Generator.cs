/*
 * Turns contract types into a protobuf-net model, either for the running program or for saving
 * through SerializerModule. IsRecord first filters and checks the types, then each is added with
 * its members and callbacks, and only then are subtypes linked, so that linking finds entries
 * which already have their members. The declaration mistakes it checks for stop the build with an
 * exception. Only the Log delegate is kept between calls.
 */
using System.Reflection;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;
using ProtoBuf.Meta;

namespace Nimbral.Common.Protobuf;

/// <summary>
/// Builds the protobuf type model from the contract attributes, and rejects declarations that would silently lose data.
/// </summary>
public static class Generator
{
    /// <summary>Receives progress messages.</summary>
    public static Action<string> Log { get; set; } = _ => { };

    /// <summary>
    /// GetExportedTypes returns public types only, so an internal contract is neither checked nor
    /// added.
    /// </summary>
    public static RuntimeTypeModel Generate(IEnumerable<Assembly> libraries) =>
        Generate(libraries.SelectMany(library => library.GetExportedTypes()));

    /// <param name="types">Types that are not contracts are ignored.</param>
    public static RuntimeTypeModel Generate(IEnumerable<Type> types)
    {
        var records = types.Where(IsRecord).ToList();
        var model = RuntimeTypeModel.Create();
        foreach (var type in records)
        {
            if (type.IsEnum)
                AddEnum(model, type);
            else
                AddTypeToModel(model, type);
        }

        BindSubTypes(model, records);
        return model;
    }

    /// <summary>
    /// For tools: writes the model as a precompiled serializer assembly to the working directory and copies it to every
    /// existing output directory.
    /// </summary>
    /// <param name="dllName">Name of the assembly (without extension) and of its model class.</param>
    public static void Generate(string dllName, IEnumerable<string> outputDirectories, IEnumerable<Assembly> libraries)
    {
        Log("Generating serializers...");
        var model = Generate(libraries);
        // Zeros must be written explicitly, as in the run-time model of FormatterUtil: if a
        // property starts as 5 and is set to 0, leaving out the zero would make the reader keep 5.
        // This has to precede Save, which compiles the model.
        model.UseImplicitZeroDefaults = false;
        var file = dllName + ".dll";
        // FormatterUtil looks for a file and a class both called PrecompiledName, so it doesn't
        // load an assembly made with another dllName.
        SerializerModule.Save(model, dllName, file);
        foreach (var folder in outputDirectories)
        {
            if (!Directory.Exists(folder))
            {
                Log($"Skipping output path {folder} because it doesn't exist");
                continue;
            }

            var target = Path.Combine(folder, file);
            File.Copy(file, target, overwrite: true);
            Log($"Wrote generated serializers to {target}");
        }
    }

    public static bool IsContract(Type type) => type.IsDefined(typeof(ProtoContractAttribute), inherit: false);

    private static bool IsRecord(Type type)
    {
        if (!IsContract(type))
        {
            // An unmarked type is ignored only if nothing on it suggests a contract. A lone
            // ProtoMember or subtype attribute counts as a forgotten ProtoContract, because the
            // type would be missing from the model.
            return DeclaredProperties(type).Any(IsMember)
                || type.IsDefined(typeof(ProtobufSubtypeAttribute), inherit: false)
                || type.IsDefined(typeof(AutoGenerateSubTypesAttribute), inherit: false)
                ? throw new InvalidOperationException($"{type.Name} missing ProtoContract")
                : false;
        }

        // AddPropertiesToModel looks at properties only, so a marked field would drop out of the
        // data without notice.
        if (type.GetFields(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly).Any(IsMember))
            throw new InvalidOperationException($"{type.Name} Field with ProtoMember (change to Property)");

        // An open generic type has no concrete member types to serialize, so it passes the checks
        // but is not added.
        return !type.IsGenericTypeDefinition;
    }

    private static void AddEnum(RuntimeTypeModel model, Type type)
    {
        Log($"Adding enum {type}...");
        model.Add(type, applyDefaultBehaviour: true);
        Log($"Added enum {type}");
    }

    private static void AddTypeToModel(RuntimeTypeModel model, Type type)
    {
        Log($"Adding {type}...");
        try
        {
            // With default behaviour off, protobuf-net doesn't apply the attributes to this entry
            // by itself; members, callbacks and subtypes are added explicitly by this class.
            var entry = model.Add(type, applyDefaultBehaviour: false);
            AddPropertiesToModel(entry, type);
            AddCallbacks(type, entry);
        }
        catch (Exception e)
        {
            Log($"Unable to add type {type} reason:{e.Message}");
            throw;
        }

        Log($"Added {type}...");
    }

    private static void AddPropertiesToModel(MetaType entry, Type type)
    {
        var used = new HashSet<int>();
        // Inherited members are left to the entry of the base class that declares them.
        foreach (var property in DeclaredProperties(type).Where(IsMember))
        {
            var number = property.GetCustomAttribute<ProtoMemberAttribute>(inherit: false)!.Tag;
            try
            {
                if (!used.Add(number))
                    throw new InvalidOperationException($"Type {type.Name} has duplicated ProtoMember tags");

                entry.Add(number, property.Name);
            }
            catch (Exception e)
            {
                Log($"\t\tFailed to add field {property} with tag {number} to {type}   {e.Message}");
                throw;
            }

            Log($"\t\tAdded field {property} with tag {number} to {type}");
        }
    }

    private static void AddCallbacks(Type type, MetaType entry)
    {
        // Only public methods are found, inherited ones included. A slot without a marked method
        // stays null, and if several methods carry the same mark, the last one that reflection
        // returns wins.
        var methods = type.GetMethods(BindingFlags.Public | BindingFlags.Instance);
        var beforeSerialize = MarkedWith<ProtoBeforeSerializationAttribute>();
        var afterSerialize = MarkedWith<ProtoAfterSerializationAttribute>();
        var beforeDeserialize = MarkedWith<ProtoBeforeDeserializationAttribute>();
        var afterDeserialize = MarkedWith<ProtoAfterDeserializationAttribute>();
        if ((beforeSerialize ?? afterSerialize ?? beforeDeserialize ?? afterDeserialize) is not null)
            entry.SetCallbacks(beforeSerialize, afterSerialize, beforeDeserialize, afterDeserialize);

        MethodInfo? MarkedWith<T>() where T : Attribute =>
            Array.FindLast(methods, method => method.IsDefined(typeof(T), inherit: true));
    }

    private static void BindSubTypes(RuntimeTypeModel model, List<Type> records)
    {
        foreach (var type in records)
        {
            var used = new HashSet<int>();
            foreach (var include in type.GetCustomAttributes<ProtoIncludeAttribute>(inherit: false))
            {
                if (!used.Add(include.Tag))
                    throw new InvalidOperationException($"Type {type.Name} has duplicated ProtoInclude tag numbers");

                model[type].AddSubType(include.Tag, include.KnownType);
            }

            if (type.GetCustomAttribute<AutoGenerateSubTypesAttribute>(inherit: false) is { } numbering)
                AddAutoSubTypes(model, type, records, numbering.TagNumber);
        }
    }

    /// <summary>
    /// Numbers the direct subtypes of baseType: with tag 100, the subtype with order 2 becomes
    /// field 102. Subtypes are fields of the base message, so these numbers must also differ from
    /// those of the base's own members, and changing an order breaks the reading of data already
    /// written.
    /// </summary>
    private static void AddAutoSubTypes(RuntimeTypeModel model, Type baseType, List<Type> records, int tag)
    {
        var used = new HashSet<int>();
        foreach (var (type, order) in records.Where(type => type.BaseType == baseType).Select(WithOrder).OrderBy(s => s.Order))
        {
            var field = tag + order;
            if (!used.Add(field))
            {
                throw new InvalidOperationException(
                    $"Type {type.Name} has the same ProtobufSubtypeOrderAttribute value as another type");
            }

            Log($"Using {field} to set {type.FullName} as sub subtype of {baseType}");
            model[baseType].AddSubType(field, type);
            // The same tag serves one level down because each base has its own field numbers: a
            // grandchild with order 2 is again 102, but under its own parent. The recursion ends
            // at types without subtypes in records.
            AddAutoSubTypes(model, type, records, tag);
        }
    }

    private static (Type Type, int Order) WithOrder(Type type) =>
        type.GetCustomAttribute<ProtobufSubtypeAttribute>(inherit: false) is { } place
            ? (type, place.Order)
            : throw new InvalidOperationException(
                $"Type {type.Name} derives a type with the AutoGenerateSubTypesAttribute attribute, "
                + "but does not contain the required ProtobufSubtypeAttribute attribute");

    private static PropertyInfo[] DeclaredProperties(Type type) =>
        type.GetProperties(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly);

    private static bool IsMember(MemberInfo member) => member.IsDefined(typeof(ProtoMemberAttribute), inherit: false);
}
