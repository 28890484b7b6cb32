/*
 * Tests that the Protobuf, JSON and gzip classes read and write exact, compatible forms. The
 * Protobuf tests fix the bytes and the text of a record, the JSON test covers the type names
 * written for derived objects and the types admitted on reading, and the gzip test crosses two
 * compressors. The nested classes are the JSON subjects, and their names are part of the expected
 * text.
 */
using Korvex.Library.Compression;
using Korvex.Library.Dtos.Assets.Models;
using Korvex.Library.Serializer.Protobuf;
using Newtonsoft.Json;
using ProtoBuf.Meta;
using JsonSerializer = Korvex.Library.Serializer.Json.JsonSerializer;

namespace Korvex.Quendel.Tests.Serialization;

public sealed class SerializerTests
{
    [Fact]
    public void Records_keep_their_wire_form()
    {
        var serializer = new ProtobufSerializer();
        var bytes = serializer.SerializeToBytes(new AssetInfoData { CRC32 = 5 });

        // Two bytes of field key, then the value 5. Giving the member another number would change
        // the key, and stored records would lose the value.
        Assert.Equal([0xE0, 0x03, 5], bytes);
        // The text form is the Base64 of the same three bytes.
        Assert.Equal("4AMF", serializer.Serialize(new AssetInfoData { CRC32 = 5 }));
        Assert.Equal(5u, serializer.Deserialize<AssetInfoData>("4AMF")!.CRC32);
        Assert.Null(serializer.Deserialize<AssetInfoData>(""));
    }

    [Fact]
    public void A_precompiled_model_has_no_text_form()
    {
        var model = RuntimeTypeModel.Create();
        model.Add<AssetInfoData>();
        var serializer = new ProtobufPrecompiledTypeModelSerializer(model.Compile());

        var bytes = serializer.SerializeToBytes(new AssetInfoData { Size = 7 });

        Assert.Equal(7, serializer.Deserialize<AssetInfoData>(bytes)!.Size);
        Assert.Throws<NotImplementedException>(() => serializer.Deserialize<AssetInfoData>(""));
    }

    [Fact]
    public void Json_writes_type_names_only_when_needed_and_reads_only_allowed_types()
    {
        var writer = new JsonSerializer();
        var text = writer.Serialize(new Garden { Best = new Rose { Thorns = 3 }, Plain = new Plant() });

        // Best holds a Rose where a Plant is declared, so it needs a type name; Plain holds
        // exactly the declared type.
        Assert.Equal("""{"Best":{"$type":"Korvex.Quendel.Tests.Serialization.SerializerTests+Rose, Framework.Tests","Thorns":3},"Plain":{}}""", text);
        // Without allowed types, the serializer refuses even the text it wrote itself.
        Assert.Throws<JsonSerializationException>(() => writer.Deserialize<Garden>(text));
        var reader = new JsonSerializer(null, typeof(Rose), typeof(Stone));
        Assert.Equal(3, Assert.IsType<Rose>(reader.Deserialize<Garden>(text)!.Best).Thorns);
        // Stone is on the list but is not a Plant, so being allowed is not enough to end up in
        // Best.
        Assert.Throws<JsonSerializationException>(() => reader.Deserialize<Garden>(text.Replace("Rose", "Stone")));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3_000_000)]
    public void The_gzip_compressors_are_interchangeable(int length)
    {
        var data = new byte[length];
        // The fixed seed repeats the same data in each run. Random bytes hardly shrink, so the
        // large case also gives a large compressed stream.
        new Random(1).NextBytes(data);
        var (a, b) = (new GZipCompressor(), new ZlibGZipCompressor());

        Assert.NotEmpty(a.Compress(data));
        Assert.Equal(data, a.Decompress(b.Compress(data)));
        Assert.Equal(data, b.Decompress(a.Compress(data)));
    }

    private class Plant;

    private sealed class Rose : Plant
    {
        public int Thorns { get; set; }
    }

    private sealed class Stone;

    private sealed class Garden
    {
        public Plant? Best { get; set; }

        public Plant? Plain { get; set; }
    }
}
