using Korvex.Engine.Ui;
using Korvex.Testing;

namespace Korvex.Engine.Tests.Content;

public sealed class PrefetchTests
{
    [Fact]
    public void A_broken_prefetched_file_is_reported_once_and_replaced()
    {
        using var folder = new ContentFolder(
            ("project.yaml", ContentFolder.Project), ("Broken.png", "no picture"),
            ("Town.scene", "objects: [{ name: Wall, components: [{ type: RawImage, _texture: { asset: Broken } }] }]"));
        using var test = folder.Open();

        Scenes.Prepare("Town");
        Scenes.Load("Town", SceneMode.Additive);
        test.Run(5);

        Assert.NotNull(Find.First<RawImage>()!.Texture);
        Assert.Contains("Broken.png", Assert.Single(folder.Messages));
    }
}
