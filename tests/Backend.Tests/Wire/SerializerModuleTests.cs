/*
 * Compares serializers compiled ahead of time with the shared runtime model. Precompile generates
 * a library, loads it and creates its model; AssertSameFormat then sends a record through both
 * models and compares bytes. The records are the real balancing content and a filled sample of
 * each concrete exported contract type. Samples are built by reflection, so new records are
 * covered without changes here.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;
using Nimbral.Common.Balancing;
using Nimbral.Common.Caldor;
using Nimbral.Common.Protobuf;
using Nimbral.Common.Serialization;
using Nimbral.Tests.Server;
using ProtoBuf;
using ProtoBuf.Meta;
using Vantor.Common.Balancing.Model.Structure;

namespace Nimbral.Tests.Wire;

public sealed class SerializerModuleTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("serializers");

    public void Dispose()
    {
        // Besides the temporary folder, the copy in the current folder has to go. File.Delete
        // doesn't complain if that file doesn't exist.
        _folder.Delete(recursive: true);
        File.Delete(Name + ".dll");
    }

    [Fact]
    public void Precompiled_serializers_write_and_read_as_the_shared_model_does()
    {
        var model = Precompile();
        var balancing = new BalancingResponse
        {
            Resources = new CaldorResourceConverter(typeof(StructureResource).Assembly).GetResource(Path.Combine(TestServer.Content, "balancing", "standard")),
        };
        AssertSameFormat(model, balancing);
        var records = FormatterUtil.Assemblies.SelectMany(static library => library.GetExportedTypes())
            .Where(static type => Generator.IsContract(type) && type is { IsAbstract: false, IsEnum: false, IsGenericTypeDefinition: false }).ToList();
        // With an empty list the loop below would pass without checking anything.
        Assert.NotEmpty(records);
        foreach (var record in records) AssertSameFormat(model, Sample(record, depth: 0)!);
    }

    /// <summary>The generator writes this file into the current folder first, which several test runs may share.</summary>
    private static string Name => $"Tested.Serializers{Environment.ProcessId}";

    /// <summary>
    /// Writing is checked first, then reading. The copy is written again with the shared model and
    /// compared as bytes, so the records need no equality of their own.
    /// </summary>
    private static void AssertSameFormat(TypeModel model, object record)
    {
        using var buffer = new MemoryStream();
        model.Serialize(buffer, record);
        var expected = ProtobufSerializer.Serialize(record);
        Assert.True(expected.AsSpan().SequenceEqual(buffer.ToArray()), $"{record.GetType()} is written differently");

        buffer.Position = 0;
        var copy = model.Deserialize(buffer, value: null, record.GetType());
        Assert.True(expected.AsSpan().SequenceEqual(ProtobufSerializer.Serialize(copy)), $"{record.GetType()} is read differently");
    }

    /// <summary>A value with all members filled, down to a few levels.</summary>
    private static object? Sample(Type type, int depth)
    {
        // A nullable type is sampled as its underlying type, so the member gets a value and is
        // really written.
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string)) return "text";
        if (type == typeof(Guid)) return new Guid(1, 2, 3, [4, 5, 6, 7, 8, 9, 10, 11]);
        if (type == typeof(DateTime)) return new DateTime(2026, 12, 27);
        if (type == typeof(TimeSpan)) return TimeSpan.FromMinutes(90);
        // GetValues sorts by unsigned value, so the last one is non-zero unless the enum has
        // nothing but zero. Protobuf may omit a zero, which would then test nothing.
        if (type.IsEnum) return Enum.GetValues(type).Cast<object>().Last();
        if (type.IsPrimitive) return Convert.ChangeType(1, type, CultureInfo.InvariantCulture);
        if (type.IsArray) return ArrayOf(type.GetElementType()!, Sample(type.GetElementType()!, depth + 1));
        // Ends the recursion for records that contain themselves. Structs pass without a declared
        // constructor; for null, the caller leaves the member unset or the collection empty.
        if (depth > 4 || type.IsAbstract || type.GetConstructor(Type.EmptyTypes) is null && !type.IsValueType) return null;
        var sample = Activator.CreateInstance(type)!;
        // Keys and values stay at the depth of their dictionary, while list items and members go
        // one deeper.
        if (sample is IDictionary entries) entries.Add(Sample(type.GetGenericArguments()[0], depth)!, Sample(type.GetGenericArguments()[1], depth));
        else if (sample is IList items && Sample(type.GetGenericArguments()[0], depth + 1) is { } item) items.Add(item);
        else
        {
            // Members without a setter can't be filled and are skipped.
            foreach (var member in type.GetProperties().Where(static member => member.IsDefined(typeof(ProtoMemberAttribute)) && member.CanWrite))
                if (Sample(member.PropertyType, depth + 1) is { } value) member.SetValue(sample, value);
        }

        return sample;
    }

    private static Array ArrayOf(Type type, object? item)
    {
        // An item that couldn't be sampled gives an empty array instead of one holding null, which
        // protobuf-net refuses to write.
        var items = Array.CreateInstance(type, item is null ? 0 : 1);
        if (item is not null) items.SetValue(item, 0);
        return items;
    }

    private TypeModel Precompile()
    {
        // The second target folder doesn't exist, so this also requires the generator to cope with
        // a missing one.
        Generator.Generate(Name, [_folder.FullName, Path.Combine(_folder.FullName, "missing")], FormatterUtil.Assemblies);
        // Loading from bytes leaves the file unlocked, so Dispose can delete the folder while the
        // library is still in use.
        var library = Assembly.Load(File.ReadAllBytes(Path.Combine(_folder.FullName, Name + ".dll")));
        return (TypeModel)Activator.CreateInstance(library.GetType(Name)!)!;
    }
}
