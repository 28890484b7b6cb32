using System.Reflection;
using Nimbral.Common.Balancing;
using Nimbral.Common.Caldor;
using Nimbral.Common.Protobuf;
using Nimbral.Common.Serialization;
using Nimbral.Tests.Server;
using ProtoBuf.Meta;
using Vantor.Common.Balancing.Model.Structure;

namespace Nimbral.Tests.Wire;

public sealed class SerializerModuleTests : IDisposable
{
    private const string Name = "Tested.Serializers";

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("serializers");

    public void Dispose()
    {
        _folder.Delete(recursive: true);
        File.Delete(Name + ".dll");
    }

    [Fact]
    public void Precompiled_serializers_write_and_read_as_the_shared_model_does()
    {
        Generator.Generate(Name, [_folder.FullName, Path.Combine(_folder.FullName, "missing")], FormatterUtil.Assemblies);

        var library = Assembly.Load(File.ReadAllBytes(Path.Combine(_folder.FullName, Name + ".dll")));
        var model = (TypeModel)Activator.CreateInstance(library.GetType(Name)!)!;
        var balancing = new BalancingResponse
        {
            Resources = new CaldorResourceConverter(typeof(StructureResource).Assembly).GetResource(Path.Combine(TestServer.Content, "balancing", "standard")),
        };
        using var buffer = new MemoryStream();
        model.Serialize(buffer, balancing);
        var expected = ProtobufSerializer.Serialize(balancing);
        Assert.Equal(expected, buffer.ToArray());

        buffer.Position = 0;
        Assert.Equal(expected, ProtobufSerializer.Serialize(model.Deserialize(buffer, value: null, typeof(BalancingResponse))));
    }
}
