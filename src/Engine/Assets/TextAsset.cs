/*
 * Holds a file's bytes under a name and decodes them as UTF-8 on every read of Text.
 */
using System.Text;

namespace Korvex.Engine.Assets;

/// <summary>The raw contents of a file.</summary>
public sealed class TextAsset : EngineObject
{
    public TextAsset(string name, byte[] bytes)
    {
        Name = name;
        Bytes = bytes;
    }

    public byte[] Bytes { get; }

    public string Text => Encoding.UTF8.GetString(Bytes);
}
