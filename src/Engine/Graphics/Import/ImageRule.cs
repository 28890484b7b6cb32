using Korvex.Engine.Content;

namespace Korvex.Engine.Graphics;

/// <summary>Decodes every image. The game reads only the header of one that is never shown.</summary>
internal sealed class ImageRule : IContentRule
{
    public void Check(ContentCheck check)
    {
        foreach (var (entry, asset) in check.Assets)
            if (asset is Texture { ImageFile: { } image } && ImageReader.Read(image) is null) check.Report(entry, "the image is corrupt");
    }
}
