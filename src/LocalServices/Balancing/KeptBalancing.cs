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
/// Keeps a balancing version in the form in which it travels, until one of its files changes: reading the authored files
/// would take longer than the rest of the server's start.
/// </summary>
/// <param name="source">The version's authored files.</param>
/// <param name="file">Where it is kept.</param>
internal sealed class KeptBalancing(DirectoryInfo source, string file)
{
    private readonly byte[] _stamp = StampOf(source);

    /// <summary>Null when nothing is kept, when its checksum does not match, or when the authored files are others by now.</summary>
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
            // It is only a copy: the authored files are read instead, and say what is wrong with them.
            return null;
        }
    }

    /// <summary>Takes its time; nobody should wait for it.</summary>
    /// <param name="resources">As they were read.</param>
    /// <param name="encoded">Those that are the same for every player and address.</param>
    public void Write(List<AbstractResource> resources, byte[] encoded)
    {
        var others = resources.FindAll(resource => !BalancingVersion.IsFixed(resource));
        var bytes = ProtobufSerializer.Serialize(new BalancingResponse { Resources = others });

        // Some values are the server's own and never travel. Classes that lose any on the way are read from their files.
        var travelled = new[] { encoded, bytes }
            .SelectMany(part => ProtobufSerializer.Deserialize<BalancingResponse>(part).Resources ?? [])
            .ToDictionary(resource => resource.Id.Guid);
        var folders = resources.Where(resource => TextOf(resource) != TextOf(travelled[resource.Id.Guid]))
            .Select(resource => resource.GetType().Name).Distinct().ToArray();
        if (!Array.TrueForAll(folders, folder => Directory.Exists(Path.Combine(source.FullName, folder)))) return;

        var order = MemoryMarshal.AsBytes<Guid>(resources.ConvertAll(resource => resource.Id.Guid).ToArray()).ToArray();
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        var beside = file + ".new";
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

        File.WriteAllBytes(beside, content.ToArray());
        File.Move(beside, file, overwrite: true);
    }

    private static void WritePart(BinaryWriter writer, byte[] part)
    {
        writer.Write(part.Length);
        writer.Write(part);
    }

    private static string TextOf(AbstractResource resource) => JsonConvert.SerializeObject(resource);

    // Another build of the records may write them differently.
    private static byte[] StampOf(DirectoryInfo source)
    {
        var text = new StringBuilder()
            .Append(typeof(AbstractResource).Module.ModuleVersionId).Append(typeof(ChallengeResource).Module.ModuleVersionId)
            .Append(typeof(KeptBalancing).Module.ModuleVersionId);
        foreach (var authored in source.EnumerateFiles("*", SearchOption.AllDirectories).OrderBy(authored => authored.FullName, StringComparer.Ordinal))
            text.Append('\n').Append(authored.FullName).Append('|').Append(authored.Length).Append('|').Append(authored.LastWriteTimeUtc.Ticks);
        return SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString()));
    }
}
