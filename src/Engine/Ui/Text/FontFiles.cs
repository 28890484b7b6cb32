using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using System.Text;

namespace Korvex.Engine.Ui;

/// <summary>
/// Extracts the font files from the font package's DLL, which is embedded in this assembly. That DLL's resource is an index
/// (length, version, count, then path, offset and size of each file) followed by the file data.
/// </summary>
internal static class FontFiles
{
    /// <summary>Maps names without extension, such as "Inter-Bold", to the file's bytes.</summary>
    public static Dictionary<string, byte[]> Read()
    {
        using var library = typeof(FontFiles).Assembly.GetManifestResourceStream("Inter")
                            ?? throw new InvalidOperationException("The UI font is missing from the program.");
        using var executable = new PEReader(library);
        var metadata = executable.GetMetadataReader();
        var resource = metadata.GetManifestResource(metadata.ManifestResources.First());
        var directory = executable.PEHeaders.CorHeader!.ResourcesDirectory.RelativeVirtualAddress;
        var reader = executable.GetSectionData(directory).GetReader();
        reader.Offset = (int)resource.Offset;
        reader.ReadInt32();
        var filesStart = reader.ReadInt32() + reader.Offset;
        reader.ReadInt32();
        var files = new Dictionary<string, byte[]>();
        for (var left = reader.ReadInt32(); left > 0; left--)
        {
            var path = ReadText(ref reader);
            var (offset, size) = (reader.ReadInt32(), reader.ReadInt32());
            if (!path.EndsWith(".ttf", StringComparison.Ordinal)) continue;
            var file = reader;
            file.Offset = filesStart + offset;
            files[Path.GetFileNameWithoutExtension(path)] = file.ReadBytes(size);
        }

        return files;
    }

    private static string ReadText(ref BlobReader reader)
    {
        var length = 0;
        for (var shift = 0; ; shift += 7)
        {
            var part = reader.ReadByte();
            length |= (part & 127) << shift;
            if (part < 128) return Encoding.UTF8.GetString(reader.ReadBytes(length));
        }
    }
}
