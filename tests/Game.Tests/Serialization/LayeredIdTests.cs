/*
 * Pins down the text and JSON forms of ids that combine an index with a placement layer. ToString
 * serves display, while a dictionary key holds the id's JSON object as escaped text. Reading
 * accepts several more key forms than writing produces, and the tests cover each of these along
 * with keys that must fail.
 */
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Utilities.Serialization;

namespace Korvex.Vantor.Tests.Serialization;

public sealed class LayeredIdTests
{
    [Fact]
    public void Ids_name_their_layer()
    {
        Assert.Equal("PointId: UserSpace|4", new PointId(4, PlacementSource.UserSpace).ToString());
        Assert.Equal("SegmentId: ChallengeSpace|3", new SegmentId(3, PlacementSource.ChallengeSpace).ToString());
        Assert.Equal("ChallengeSpace|3", new SegmentId(3, PlacementSource.ChallengeSpace).ToShortString());
        // An id built without a layer belongs to MapSpace.
        Assert.Equal("Index: MapSpace|4", new NodeId(4).ToString());
        Assert.Equal("Index: UserSpace|3", new NaturePropId(3, PlacementSource.UserSpace).ToString());
        Assert.Equal("INVALID", StructureId.INVALID.ToString());
        // INVALID is not the same as index -1 in MapSpace, which prints like an ordinary id.
        Assert.Equal("Index: MapSpace|-1", new StructureId(-1).ToString());
        // The layer is part of equality, so equal indexes in different layers are different ids.
        Assert.NotEqual(new PointId(5), new PointId(5, PlacementSource.UserSpace));
    }

    /// <summary>
    /// The rows cover a JSON object with its properties in either order, an object without a layer,
    /// a bare number, and a number after a label, where a minus sign and a trailing space are
    /// allowed. Where no layer is given, MapSpace is used.
    /// </summary>
    [Theory]
    [InlineData("""{"Index":3,"PlacementSource":1}""", 3, PlacementSource.UserSpace)]
    [InlineData("""{"PlacementSource":4,"Index":3}""", 3, PlacementSource.ChallengeSpace)]
    [InlineData("""{ "Index": 3 }""", 3, PlacementSource.MapSpace)]
    [InlineData("12", 12, PlacementSource.MapSpace)]
    [InlineData("PointId: 7", 7, PlacementSource.MapSpace)]
    [InlineData("label: -7 ", -7, PlacementSource.MapSpace)]
    public void Every_form_of_a_key_is_read(string key, int index, PlacementSource layer)
    {
        // Serializing a dictionary with string keys lets the serializer escape the quotes inside
        // the JSON keys.
        var text = SerializationUtils.SerializeToString(new Dictionary<string, int> { [key] = 9 });

        var map = SerializationUtils.DeserializeFromString<Dictionary<StructureId, int>>(text)!;

        Assert.Equal(new StructureId(index, layer), Assert.Single(map).Key);
    }

    [Fact]
    public void A_key_is_the_text_of_the_same_id_as_a_value()
    {
        var id = new StructureId(3, PlacementSource.UserSpace);

        // The default id covers index 0 in layer 0 as a key, and its null value covers the
        // nullable id.
        var text = SerializationUtils.SerializeToString(new Dictionary<StructureId, StructureId?> { [id] = id, [default] = null });

        Assert.Equal(
            """{"{\"Index\":3,\"PlacementSource\":1}":{"Index":3,"PlacementSource":1},"{\"Index\":0,\"PlacementSource\":0}":null}""", text);
        Assert.Equal(id, SerializationUtils.DeserializeFromString<Dictionary<StructureId, StructureId?>>(text)![id]);
    }

    /// <summary>
    /// The first key has a label but no number after it, and the second is valid JSON with an index
    /// that is not a number.
    /// </summary>
    [Theory]
    [InlineData("""{"label: seven":1}""")]
    [InlineData("""{"{\"Index\":\"three\"}":1}""")]
    public void An_invalid_key_fails_deserialization(string text) =>
        Assert.ThrowsAny<Exception>(() => SerializationUtils.DeserializeFromString<Dictionary<PointId, int>>(text));
}
