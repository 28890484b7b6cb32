/*
 * Covers the JSON helpers used for saved data and logs: number formats, type names, reference
 * loops, secrets and files. Most tests make a round trip through SerializeToString and
 * DeserializeFromString and compare the exact text, because the written layout is part of what
 * must stay stable. The private classes at the end are small shapes for single cases: a field of
 * type object, a loop, and a type that records its own construction.
 */
using System.Numerics;
using System.Reflection;
using Korvex.Engine;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Data;
using Korvex.Vantor.Utilities.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Nimbral.Common.Authentication;

namespace Korvex.Vantor.Tests.Serialization;

public sealed class SerializationUtilsTests
{
    /// <summary>
    /// "normalized" is left out for the zero vector and the unit vector, and written for (0, 0,
    /// -4), whose length is 4 and squared length 16. The nested vector has length 1, so the nesting
    /// stops there.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, """{"x":0.0,"y":0.0,"z":0.0,"magnitude":0.0,"sqrMagnitude":0.0}""")]
    [InlineData(0, 1, 0, """{"x":0.0,"y":1.0,"z":0.0,"magnitude":1.0,"sqrMagnitude":1.0}""")]
    [InlineData(0, 0, -4, """{"x":0.0,"y":0.0,"z":-4.0,"normalized":{"x":0.0,"y":0.0,"z":-1.0,"magnitude":1.0,"sqrMagnitude":1.0},"magnitude":4.0,"sqrMagnitude":16.0}""")]
    public void Vectors_include_their_derived_properties(float x, float y, float z, string expected)
    {
        var vector = new Vector3(x, y, z);

        var text = SerializationUtils.SerializeToString(vector);

        Assert.Equal(expected, text);
        Assert.Equal(vector, SerializationUtils.DeserializeFromString<Vector3>(text));
    }

    [Fact]
    public void A_rotation_is_read_back_bit_for_bit()
    {
        // About fifty yaws are compared without a tolerance, so any rounding in the text or in a
        // conversion through angles would show up.
        for (var yaw = 0.1f; yaw < 360f; yaw += 7.3f)
        {
            var turn = Rotations.Euler(0, yaw, 0);

            Assert.Equal(turn, SerializationUtils.DeserializeFromString<Quaternion>(SerializationUtils.SerializeToString(turn)));
        }
    }

    [Fact]
    public void Euler_angles_take_precedence_over_quaternion_components()
    {
        var turn = Rotations.Euler(0, 90, 0);
        var text = JObject.Parse(SerializationUtils.SerializeToString(turn));
        Assert.Equal(90f, (float)text["eulerAngles"]!["y"]!, 3);

        // Just the angle is edited, so the text contradicts itself: its components still say 90
        // degrees and its angles 180. Forward ends at Z = -1 for 180 degrees but would be near 0
        // for 90, which tells the two sources apart.
        text["eulerAngles"]!["y"] = 180f;
        var read = SerializationUtils.DeserializeFromString<Quaternion>(text.ToString());

        Assert.Equal(-1f, Vector3.Transform(Vectors.Forward, read).Z, 5);
    }

    [Theory]
    [InlineData(typeof(Vector3), """{"x":"north"}""")]
    [InlineData(typeof(Vector3), """{"x":""")] // the file ends there
    [InlineData(typeof(Quaternion), """{"w":99999999999999999999}""")]
    [InlineData(typeof(StructureId), """{"Index":99999999999}""")]
    public void A_damaged_number_is_reported_like_any_other_damage(Type type, string text)
    {
        // The type argument is known just at run time, so the generic method has to be closed by
        // reflection.
        var read = typeof(SerializationUtils).GetMethod(nameof(SerializationUtils.DeserializeFromString))!.MakeGenericMethod(type);

        // Assert.Throws wants this exact exception type, and DoNotWrapExceptions keeps reflection
        // from hiding it inside a TargetInvocationException.
        Assert.Throws<JsonSerializationException>(() => read.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [text], null));
    }

    [Fact]
    public void Json_may_only_name_game_data_types()
    {
        // Content is declared as object, so the serializer has to write the concrete type as
        // "$type".
        var ours = SerializationUtils.SerializeToString(new Box { Content = new ChallengeMapDataModel() });
        Assert.StartsWith("""{"Content":{"$type":"Korvex.Vantor.Data.ChallengeMapDataModel, Korvex.Vantor",""", ours);
        Assert.IsType<ChallengeMapDataModel>(SerializationUtils.DeserializeFromString<Box>(ours)!.Content);

        // Swaps in the name of a type that really exists and could be loaded, so the failure comes
        // from the binder's refusal and not from an unknown name.
        var foreign = ours.Replace("Korvex.Vantor.Data.ChallengeMapDataModel, Korvex.Vantor", typeof(Trap).AssemblyQualifiedName);
        Assert.Throws<JsonSerializationException>(() => SerializationUtils.DeserializeFromString<Box>(foreign));
        // The constructor sets this flag, so false shows that the type was refused before an
        // instance was made.
        Assert.False(Trap.WasMade);
    }

    [Fact]
    public void Reference_loops_are_omitted()
    {
        var knot = new Knot();
        // The inner knot points back to the outer one. That back reference is dropped, which
        // leaves the inner object empty.
        knot.Next = new Knot { Next = knot };

        Assert.Equal("""{"Next":{}}""", SerializationUtils.SerializeToString(knot));
    }

    [Fact]
    public void Secrets_are_left_out_of_the_log()
    {
        // Each secret value contains an "x" and nothing else in the output does, so one check
        // below covers them all. The secrets sit in a property, a dictionary entry and a list
        // item, with different casing of the token's name.
        var login = new { User = "ada", Validation = "x1", Headers = new Dictionary<string, string> { ["Sessiontoken"] = "x2", ["Version"] = "3" }, List = new[] { new SessionInfoDto { SessionToken = "x3" } } };

        var text = SerializationUtils.SerializeToLogText(login);

        Assert.StartsWith("""{"User":"ada","Headers":{"Version":"3"},"List":[{"UserId":null""", text);
        Assert.DoesNotContain("x", text);
        Assert.Equal("null", SerializationUtils.SerializeToLogText(null));
    }

    [Fact]
    public void Files_are_plain_text_and_their_folders_are_created()
    {
        using var folder = new TemporaryFolder();
        var path = folder.File("deep/down/file");

        // A missing file gives false and does not throw.
        Assert.False(SerializationUtils.TryDeserializeFromDisk<string>(path, out _));
        SerializationUtils.SerializeToDisk("späti", path);

        // The exact bytes show UTF-8 without a byte order mark.
        Assert.Equal("\"späti\""u8.ToArray(), File.ReadAllBytes(path));
        Assert.True(SerializationUtils.TryDeserializeFromDisk<string>(path, out var text));
        Assert.Equal("späti", text);
        // A single entry means that no temporary file stays behind next to the saved one.
        Assert.Single(Directory.GetFiles(folder.File("deep/down")));

        // After null is saved, reading reports false, just as for a missing file.
        SerializationUtils.SerializeToDisk(null, path);
        Assert.False(SerializationUtils.TryDeserializeFromDisk<string>(path, out _));
    }

    private sealed class Box
    {
        public object? Content { get; set; }
    }

    private sealed class Knot
    {
        public Knot? Next { get; set; }
    }

    private sealed class Trap
    {
        public Trap() => WasMade = true;

        public static bool WasMade { get; private set; }
    }
}
