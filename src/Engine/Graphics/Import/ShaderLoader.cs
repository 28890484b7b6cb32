/*
 * Reads a .shader file through ShaderReader, which opens the path itself because includes are
 * resolved relative to it, and keeps a .glsl file as a TextAsset without parsing its directives.
 */
using Korvex.Engine.Assets;

namespace Korvex.Engine.Graphics;

/// <summary>Loads shaders and their include files.</summary>
internal sealed class ShaderLoader : IAssetLoader
{
    public IReadOnlyList<string> Extensions { get; } = [".shader", ".glsl"];

    /// <summary>
    /// Town.shader gets the address "Town", while Light.glsl keeps its extension.
    /// </summary>
    public string AddressOf(string fileName) => Path.GetExtension(fileName) == ".glsl" ? fileName : Path.GetFileNameWithoutExtension(fileName);

    public EngineObject Load(AssetFile file)
    {
        if (file.Entry.Extension == ".glsl") return new TextAsset(file.Name, file.ReadBytes());
        try
        {
            return ShaderReader.Read(file.Name, file.Entry.FullPath);
        }
        catch (InvalidDataException exception)
        {
            file.Report(exception.Message);
            return new Shader(file.Name, "");
        }
    }
}
