/*
 * Checks how Generator builds a protobuf model from attributed records. Faulty declarations must
 * be refused with an exact message, sub types must get stable field numbers, and serialization
 * callbacks must run at the right time. The nested records are the test data, so their attributes,
 * names and even mistakes are part of the expected results.
 */
using Nimbral.Common.Protobuf;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Tests.Wire;

public sealed class RecordDeclarationTests
{
    /// <summary>
    /// Each row pairs the full expected message with the types that cause it. Where the fault lies
    /// between types, all those involved have to be passed together.
    /// </summary>
    public static TheoryData<string, Type[]> Faulty => new()
    {
        { "Unmarked missing ProtoContract", [typeof(Unmarked)] },
        { "WithField Field with ProtoMember (change to Property)", [typeof(WithField)] },
        { "Type Twice has duplicated ProtoMember tags", [typeof(Twice)] },
        { "Type OtherFirst has the same ProtobufSubtypeOrderAttribute value as another type",
            [typeof(Base), typeof(First), typeof(OtherFirst)] },
        { "Type Unplaced derives a type with the AutoGenerateSubTypesAttribute attribute, but does not contain the "
            + "required ProtobufSubtypeAttribute attribute", [typeof(Base), typeof(Unplaced)] },
    };

    [Theory]
    [MemberData(nameof(Faulty))]
    public void Declarations_that_would_lose_data_are_refused(string message, Type[] types) =>
        Assert.Equal(message, Assert.Throws<InvalidOperationException>(() => Generator.Generate(types)).Message);

    [Fact]
    public void Sub_types_are_numbered_by_their_order_at_every_depth()
    {
        // The types are passed with derived ones before their bases, so the numbers can't come
        // from the order of the list. A number is the base's 100 plus the sub type's own order:
        // First has 1 and gets 101.
        var model = Generator.Generate([typeof(Second), typeof(BelowFirst), typeof(First), typeof(Base)]);

        Assert.Equal([("First", 101), ("Second", 102)], SubTypes(typeof(Base)));
        // First declares no starting number itself, yet its sub type is also counted from 100.
        Assert.Equal([("BelowFirst", 101)], SubTypes(typeof(First)));

        IEnumerable<(string, int)> SubTypes(Type type) =>
            model[type].GetSubtypes().Select(sub => (sub.DerivedType.Type.Name, sub.FieldNumber)).Order();
    }

    [Fact]
    public void Serialization_callbacks_run_before_writing_and_after_reading()
    {
        var model = Generator.Generate([typeof(Counting)]);
        var written = new Counting();
        var buffer = new MemoryStream();

        model.Serialize(buffer, written);
        buffer.Position = 0;
        var read = (Counting)model.Deserialize(buffer, null, typeof(Counting));

        // Calls isn't a ProtoMember, so the text of the written object doesn't travel to the copy.
        // Each object therefore shows only the callback that ran on it.
        Assert.Equal(("write ", " read"), (written.Calls, read.Calls));
    }

#pragma warning disable PBN0003, PBN0009, PBN0013 // The records are faulty on purpose.
    public sealed class Unmarked
    {
        [ProtoMember(1)] public int Number { get; set; }
    }

    [ProtoContract]
    public sealed class WithField
    {
        /// <summary>
        /// Has to stay a public field, since that is the fault under test.
        /// </summary>
        [ProtoMember(1)] public int Number;
    }

    [ProtoContract]
    public sealed class Twice
    {
        [ProtoMember(3)] public int One { get; set; }
        [ProtoMember(3)] public int Other { get; set; }
    }

    [ProtoContract, AutoGenerateSubTypes(100)]
    public class Base;

    [ProtoContract, ProtobufSubtype(1)]
    public class First : Base;

    /// <summary>
    /// Shares order 1 with First below the same base, which would give both the number 101.
    /// </summary>
    [ProtoContract, ProtobufSubtype(1)]
    public sealed class OtherFirst : Base;

    [ProtoContract, ProtobufSubtype(2)]
    public sealed class Second : Base;

    /// <summary>
    /// Lacks the order attribute that a type derived from Base needs.
    /// </summary>
    [ProtoContract]
    public sealed class Unplaced : Base;

    /// <summary>
    /// Order 1 doesn't clash with First here, because numbers only have to differ among the sub
    /// types of one parent.
    /// </summary>
    [ProtoContract, ProtobufSubtype(1)]
    public sealed class BelowFirst : First;

    [ProtoContract]
    public sealed class Counting
    {
        public string Calls { get; private set; } = "";

        [ProtoBeforeSerialization]
        public void BeforeWriting() => Calls += "write ";

        [ProtoAfterDeserialization]
        public void AfterReading() => Calls += " read";
    }
}
