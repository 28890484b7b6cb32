/*
 * Serialises one mixed response in Write, before timing begins, and then decodes those same bytes
 * in three ways. BareLibrary is the baseline and uses the generated runtime model, CompiledModel
 * uses the output of that model's Compile call, and Client goes through ProtobufRestSerializer.
 * The benchmarks share the byte array and wrap it in a new stream on each call, because a stream
 * that has been read stands at its end.
 */
using BenchmarkDotNet.Attributes;
using Nimbral.ClientAPI.Serializer;
using Nimbral.Common.Balancing;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Protobuf;
using ProtoBuf.Meta;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.ChallengeRequirement;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;

namespace Korvex.Benchmarks;

/// <summary>
/// Decodes a balancing response of 3,000 resources. Budget: 1.5 times the protobuf library alone. The compiled model shows what
/// compiling all records at start-up, which takes 0.25 s, would gain.
/// </summary>
[MemoryDiagnoser]
public class BalancingDecodeBenchmarks
{
    private const int Resources = 3000;

    private ProtobufRestSerializer _serializer = null!;
    private RuntimeTypeModel _bare = null!;
    private TypeModel _compiled = null!;
    private byte[] _response = null!;

    [GlobalSetup]
    public void Write()
    {
        _serializer = new ProtobufRestSerializer(typeof(StructureResource).Assembly);
        _bare = Generator.Generate(FormatterUtil.Assemblies);
        // Compile returns a separate model, so the bare one can still be measured beside it.
        _compiled = _bare.Compile();
        // The client's own serializer writes the payload, so the generated model has to agree with
        // it on the wire format or the other two benchmarks could not read it.
        _response = _serializer.Serialize(new BalancingResponse { Resources = [.. Enumerable.Range(0, Resources).Select(Resource)] });
    }

    [Benchmark(Baseline = true)]
    public object BareLibrary() => _bare.Deserialize(new MemoryStream(_response), null, typeof(BalancingResponse));

    [Benchmark]
    public object CompiledModel() => _compiled.Deserialize(new MemoryStream(_response), null, typeof(BalancingResponse));

    [Benchmark]
    public object Client() => _serializer.Deserialize<BalancingResponse>(new MemoryStream(_response));

    /// <summary>
    /// The last digit of the number picks the type, so ten successive numbers give one colour tag,
    /// one tag group, one challenge and seven structures. Number 12 gives 12 % 10 = 2, a challenge.
    /// The 3,000 resources are therefore 300, 300, 300 and 2,100.
    /// </summary>
    private static AbstractResource Resource(int number) => (number % 10) switch
    {
        0 => new ColorTagResource { Id = ResourceId.Generate(), Name = $"Colour {number}", r = 200, a = 255 },
        1 => new TagGroupResource { Id = ResourceId.Generate(), Name = $"Group {number}", TagType = TagType.Color },
        2 => new ChallengeResource
        {
            Id = ResourceId.Generate(),
            ChallengeSetup = new AssetResource { AssetId = $"challenges/{number}" },
            EntryCost = Quantity(3),
            ChallengeRewards = [new ChallengeReward { RatingRequirement = 100, Reward = Quantity(100) }],
            ChallengeRequirements = new ChallengeRequirementDefinition
            {
                ChallengeStructureRequirement = [new ChallengeStructureRequirement { Amount = 4 }],
            },
        },
        _ => new StructureResource
        {
            Id = ResourceId.Generate(),
            Name = $"Structure {number}",
            Category = BalancingCategory.STRUCTURE,
            StructureConfig = new AssetResource { AssetId = $"structures/{number}" },
            Cost = Quantity(40),
            NameLocaId = $"Structure_{number}_Name",
            TagAssignments = [new TagAssignment { Tag = new(Guid.NewGuid()) }, new TagAssignment { Tag = new(Guid.NewGuid()) }],
        },
    };

    /// <summary>
    /// Each call makes a new random reference, so the references differ between resources and
    /// between runs.
    /// </summary>
    private static ResourceQuantity Quantity(int quantity) => new() { ResourceRef = new(Guid.NewGuid()), Quantity = quantity };
}
