/*
 * Rewrites a protobuf-net model compiled in memory into an assembly file, which Generator then
 * distributes. Save compiles the model and hands its types to Copy, which declares them and their
 * members, fills in the bodies and connects the interface implementations. Read splits a body into
 * instructions, and each is emitted again with references to compiled types and members redirected
 * to their copies. The two maps behind this belong to one instance, so each save starts with empty
 * ones.
 */
using System.Buffers.Binary;
using System.Reflection;
using System.Reflection.Emit;
using ProtoBuf.Meta;

namespace Nimbral.Common.Protobuf;

/// <summary>
/// Saves a compiled model as an assembly file. The serializer compiles only in memory, so its types are copied from there,
/// one IL instruction at a time.
/// </summary>
internal sealed class SerializerModule
{
    /// <summary>
    /// Keyed by the signed 16-bit value: ret is 0x2a, or 42, and the two-byte ceq, 0xfe01, is -511,
    /// which is also what the big-endian read in Read yields.
    /// </summary>
    private static readonly Dictionary<short, OpCode> _codes =
        typeof(OpCodes).GetFields().Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);

    // Maps the compiled model's types and members to their copies.
    private readonly Dictionary<Type, Type> _types = [];
    private readonly Dictionary<MethodBase, MethodBase> _members = [];

    private SerializerModule()
    {
    }

    /// <param name="name">Name of the assembly and of its model class.</param>
    public static void Save(RuntimeTypeModel model, string name, string path)
    {
        var compiled = model.Compile(new RuntimeTypeModel.CompilerOptions { TypeName = name });
        var library = new PersistedAssemblyBuilder(new AssemblyName(name), typeof(object).Assembly);
        new SerializerModule().Copy(compiled.GetType().Assembly.GetTypes(), library.DefineDynamicModule(name));
        library.Save(path);
    }

    private void Copy(Type[] types, ModuleBuilder module)
    {
        // Base types and interfaces are passed on unchanged, so this relies on none of them being
        // a compiled type itself.
        var copies = Array.ConvertAll(types, type => module.DefineType(type.FullName!, type.Attributes, type.BaseType, ContractsOf(type)));
        for (var i = 0; i < types.Length; i++)
            _types.Add(types[i], copies[i]);

        // Declare all members before emitting any body that may call them.
        var bodies = new List<(MethodBase Member, ILGenerator Copy)>();
        for (var i = 0; i < types.Length; i++)
            bodies.AddRange(MembersOf(types[i]).Select(member => (member, Declare(member, copies[i]))));
        foreach (var (member, copy) in bodies)
            CopyBody(member, copy);

        for (var i = 0; i < types.Length; i++)
        {
            foreach (var map in ContractsOf(types[i]).Select(types[i].GetInterfaceMap))
            {
                // The link from an interface method to its implementation is not part of the IL,
                // so it is declared again here. The lookup needs the implementation to be declared
                // on the type itself, which is why ContractsOf leaves out the interfaces of the
                // base.
                foreach (var (own, promised) in map.TargetMethods.Zip(map.InterfaceMethods))
                    copies[i].DefineMethodOverride((MethodInfo)_members[own], promised);
            }

            copies[i].CreateType();
        }
    }

    private static Type[] ContractsOf(Type type) => [.. type.GetInterfaces().Except(type.BaseType!.GetInterfaces())];

    private static MethodBase[] MembersOf(Type type)
    {
        const BindingFlags Own =
            BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        return [.. type.GetConstructors(Own), .. type.GetMethods(Own)];
    }

    private ILGenerator Declare(MethodBase member, TypeBuilder type)
    {
        // Reserve space for the whole body: branch offsets come out wrong if the buffer has to grow.
        var size = CodeOf(member).Length;
        if (member is not MethodInfo method)
        {
            var constructor = type.DefineConstructor(member.Attributes, member.CallingConvention, ParametersOf(member));
            _members.Add(member, constructor);
            return constructor.GetILGenerator(size);
        }

        var copy = type.DefineMethod(method.Name, method.Attributes, method.CallingConvention);
        _members.Add(method, copy);
        if (method.IsGenericMethodDefinition)
        {
            var arguments = method.GetGenericArguments();
            var own = copy.DefineGenericParameters(Array.ConvertAll(arguments, argument => argument.Name));
            // Mapped before the signature is set, so that a T in the parameters, return type or
            // body becomes the copy's own T.
            for (var i = 0; i < own.Length; i++)
                _types.Add(arguments[i], own[i]);
        }

        copy.SetParameters(ParametersOf(method));
        copy.SetReturnType(CopyOf(method.ReturnType));
        return copy.GetILGenerator(size);
    }

    private Type[] ParametersOf(MethodBase method) => Array.ConvertAll(method.GetParameters(), parameter => CopyOf(parameter.ParameterType));

    private void CopyBody(MethodBase method, ILGenerator copy)
    {
        // Instructions name locals by index, so the copy must declare them in the same order.
        foreach (var local in method.GetMethodBody()!.LocalVariables)
            copy.DeclareLocal(CopyOf(local.LocalType), local.IsPinned);

        var instructions = Read(CodeOf(method));
        // Jumps are stored as distances, but the generator takes labels, so each distinct target
        // offset gets one label, marked when the loop reaches that offset. Instructions keep their
        // opcodes and sizes, so short jumps stay within reach.
        var labels = instructions.Where(instruction => instruction.IsJump).Select(instruction => instruction.Target).Distinct()
            .ToDictionary(target => target, _ => copy.DefineLabel());
        foreach (var instruction in instructions)
        {
            if (labels.TryGetValue(instruction.At, out var label)) copy.MarkLabel(label);
            if (instruction.IsJump)
                copy.Emit(instruction.Code, labels[instruction.Target]);
            else
                Emit(method, instruction.Code, instruction.Operand, copy);
        }
    }

    private void Emit(MethodBase method, OpCode code, int operand, ILGenerator copy)
    {
        switch (code.OperandType)
        {
            case OperandType.InlineNone:
                copy.Emit(code);
                return;
            case OperandType.ShortInlineI or OperandType.ShortInlineVar:
                // Read sign-extended the byte, and the cast restores it: local 200 was read as -56
                // and is written as 200.
                copy.Emit(code, (byte)operand);
                return;
            case OperandType.InlineI:
                copy.Emit(code, operand);
                return;
        }

        // The remaining operands are metadata tokens, which are valid only in their own module.
        // They are resolved there, with the method's type arguments for tokens that mention T, and
        // emitting the result creates tokens for the new module.
        switch (method.Module.ResolveMember(operand, null, method.IsGenericMethod ? method.GetGenericArguments() : null))
        {
            case Type type:
                copy.Emit(code, CopyOf(type));
                break;
            case ConstructorInfo constructor:
                copy.Emit(code, (ConstructorInfo)_members.GetValueOrDefault(constructor, constructor));
                break;
            case MethodInfo called:
                copy.Emit(code, CopyOf(called));
                break;
            case var other:
                // Field references end up here, since only types, constructors and methods are
                // handled.
                throw new NotSupportedException($"{method}: {code} {other}");
        }
    }

    private static byte[] CodeOf(MethodBase method) => method.GetMethodBody()!.GetILAsByteArray()!;

    private static List<Instruction> Read(byte[] bytes)
    {
        var instructions = new List<Instruction>();
        for (var at = 0; at < bytes.Length;)
        {
            // Two-byte opcodes start with 0xfe.
            var code = _codes[bytes[at] == 0xfe ? BinaryPrimitives.ReadInt16BigEndian(bytes.AsSpan(at)) : bytes[at]];
            var operand = at + code.Size;
            // Covers operands of zero, one and four bytes. An eight-byte constant or a switch
            // table would put the reader out of step, so the compiled code must not contain them.
            var (value, length) = code.OperandType switch
            {
                OperandType.InlineNone => (0, 0),
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => ((sbyte)bytes[operand], 1),
                _ => (BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(operand)), 4),
            };
            instructions.Add(new Instruction(at, code, value, operand + length));
            at = operand + length;
        }

        return instructions;
    }

    /// <summary>
    /// Returns types from elsewhere unchanged. If T is mapped, a list of T is rebuilt over the
    /// copy's T, while a list of int stays as it is.
    /// </summary>
    private Type CopyOf(Type type) =>
        _types.TryGetValue(type, out var copy) ? copy
        : type.IsConstructedGenericType && type.GetGenericArguments() is var arguments && Array.Exists(arguments, _types.ContainsKey)
            ? type.GetGenericTypeDefinition().MakeGenericType(Array.ConvertAll(arguments, CopyOf))
            : type;

    /// <summary>
    /// A call to a generic method outside the compiled model is rebuilt if one of its type
    /// arguments has a copy.
    /// </summary>
    private MethodInfo CopyOf(MethodInfo method) =>
        _members.TryGetValue(method, out var copy) ? (MethodInfo)copy
        : method.IsConstructedGenericMethod && method.GetGenericArguments() is var arguments && Array.Exists(arguments, _types.ContainsKey)
            ? method.GetGenericMethodDefinition().MakeGenericMethod(Array.ConvertAll(arguments, CopyOf))
            : method;

    private readonly record struct Instruction(int At, OpCode Code, int Operand, int Next)
    {
        public bool IsJump => Code.OperandType is OperandType.InlineBrTarget or OperandType.ShortInlineBrTarget;

        /// <summary>
        /// The distance counts from the end of the jump: a two-byte jump at 10 with operand 5 goes
        /// to 17, and with -7 back to 5.
        /// </summary>
        public int Target => Next + Operand;
    }
}
