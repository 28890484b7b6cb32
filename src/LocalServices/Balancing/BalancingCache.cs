using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Nimbral.Common.Balancing;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Caldor;
using Nimbral.Common.Serialization;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.LocalServices.Balancing;

/// <summary>
/// Caches a balancing version in its wire format until one of its files changes. Parsing the authored files would take longer than
/// the rest of the server's start-up.
/// </summary>
/// <param name="source">The version's authored files.</param>
/// <param name="file">The cache file.</param>
internal sealed class BalancingCache(DirectoryInfo source, string file)
{
    private readonly byte[] _stamp = StampOf(source);

    /// <summary>Null when there is no cache file, its checksum does not match, or the authored files have changed.</summary>
    public (List<AbstractResource> Resources, byte[] Encoded)? Read(CaldorResourceConverter converter)
    {
        try
        {
            if (!File.Exists(file)) return null;

            var content = File.ReadAllBytes(file);
            if (!SHA256.HashData(content.AsSpan(..^SHA256.HashSizeInBytes)).AsSpan().SequenceEqual(content.AsSpan(^SHA256.HashSizeInBytes..)))
                return null;

            using var reader = new BinaryReader(new MemoryStream(content, writable: false));
            if (!reader.ReadBytes(_stamp.Length).AsSpan().SequenceEqual(_stamp)) return null;

            var order = MemoryMarshal.Cast<byte, Guid>(reader.ReadBytes(reader.ReadInt32())).ToArray();
            var folders = reader.ReadString().Split('|', StringSplitOptions.RemoveEmptyEntries);
            var encoded = reader.ReadBytes(reader.ReadInt32());
            var others = reader.ReadBytes(reader.ReadInt32());

            var byId = new Dictionary<Guid, AbstractResource>();
            foreach (var bytes in (byte[][])[encoded, others])
            {
                foreach (var resource in ProtobufSerializer.Deserialize<BalancingResponse>(bytes).Resources ?? [])
                    byId[resource.Id.Guid] = resource;
            }

            foreach (var folder in folders)
            {
                foreach (var resource in converter.GetResource(Path.Combine(source.FullName, folder)))
                    byId[resource.Id.Guid] = resource;
            }

            return ([.. order.Select(id => byId[id])], encoded);
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            // Treat it as a cache miss: the authored files are parsed instead, which reports any error in them.
            return null;
        }
    }

    /// <summary>Slow; call it in the background.</summary>
    /// <param name="resources">All resources, as parsed from the authored files.</param>
    /// <param name="encoded">The serialized resources that are the same for every player and server address.</param>
    public void Write(List<AbstractResource> resources, byte[] encoded)
    {
        var others = resources.FindAll(resource => !BalancingVersion.IsFixed(resource));
        var bytes = ProtobufSerializer.Serialize(new BalancingResponse { Resources = others });

        // Server-only fields are not serialized. Classes that lose data in a round trip are always parsed from their files.
        var roundTripped = new[] { encoded, bytes }
            .SelectMany(part => ProtobufSerializer.Deserialize<BalancingResponse>(part).Resources ?? [])
            .ToDictionary(resource => resource.Id.Guid);
        var folders = resources.Where(resource => ToJson(resource) != ToJson(roundTripped[resource.Id.Guid]))
            .Select(resource => resource.GetType().Name).Distinct().ToArray();
        if (!Array.TrueForAll(folders, folder => Directory.Exists(Path.Combine(source.FullName, folder)))) return;

        var order = MemoryMarshal.AsBytes<Guid>(resources.ConvertAll(resource => resource.Id.Guid).ToArray()).ToArray();
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        var temporary = file + ".new";
        var content = new MemoryStream();
        using (var writer = new BinaryWriter(content))
        {
            writer.Write(_stamp);
            WritePart(writer, order);
            writer.Write(string.Join('|', folders));
            WritePart(writer, encoded);
            WritePart(writer, bytes);
            writer.Write(SHA256.HashData(content.ToArray()));
        }

        File.WriteAllBytes(temporary, content.ToArray());
        File.Move(temporary, file, overwrite: true);
    }

    private static void WritePart(BinaryWriter writer, byte[] part)
    {
        writer.Write(part.Length);
        writer.Write(part);
    }

    private static string ToJson(AbstractResource resource) => JsonConvert.SerializeObject(resource);

    // Includes the assembly versions, because another build may serialize the records differently.
    private static byte[] StampOf(DirectoryInfo source)
    {
        var text = new StringBuilder()
            .Append(typeof(AbstractResource).Module.ModuleVersionId).Append(typeof(ChallengeResource).Module.ModuleVersionId)
            .Append(typeof(BalancingCache).Module.ModuleVersionId);
        foreach (var authored in source.EnumerateFiles("*", SearchOption.AllDirectories).OrderBy(authored => authored.FullName, StringComparer.Ordinal))
            text.Append('\n').Append(authored.FullName).Append('|').Append(authored.Length).Append('|').Append(authored.LastWriteTimeUtc.Ticks);
        return SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString()));
    }
}
