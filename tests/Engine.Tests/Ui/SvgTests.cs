/*
 * Compares the fast SVG reader, PlainSvg, with the full Svg.Skia library, and checks what
 * SvgSprite.Parse does with drawings that are unusual or invalid. The first test draws each
 * content file through both readers with Draw and compares the bytes. The gradient test goes the
 * whole way instead, from parsing through a UI frame to the pixels written to the shared atlas.
 */
using System.Xml;
using Korvex.Engine.Ui;
using SkiaSharp;
using Svg.Skia;

namespace Korvex.Engine.Tests.Ui;

public sealed class SvgTests
{
    [Fact]
    public void The_fast_parser_renders_the_games_SVGs_like_the_full_library()
    {
        var files = Directory.GetFiles(DataFolders.FindContent(), "*.svg", SearchOption.AllDirectories);
        Assert.NotEmpty(files);
        foreach (var file in files)
        {
            var document = new XmlDocument();
            // Both readers get the same text, with colour names and currentColor replaced by fixed
            // colours, so a difference in the pixels comes from reading and not from colour
            // lookup.
            document.LoadXml(SvgLoader.ColorName.Replace(File.ReadAllText(file), "#1F7D74").Replace("currentColor", "#2C3A41"));
            using var full = new SKSvg();
            using var plain = PlainSvg.Read(document.DocumentElement!);
            // A null result means the reader gave up on the file, which counts as a failure here
            // because the content is expected to stay within what it supports.
            Assert.True(plain is not null, $"{file} needs the slow reader.");

            var (expected, actual) = (Draw(full.FromSvg(document.OuterXml)!), Draw(plain));
            var worst = expected.Zip(actual, static (a, b) => Math.Abs(a - b)).Max();
            Assert.True(worst <= 12, $"{file} differs by {worst} of 255.");
        }
    }

    [Fact]
    public void Unsupported_features_fall_back_to_the_full_library()
    {
        const string drawing =
            """
            <svg xmlns="http://www.w3.org/2000/svg" width="20" height="20">
              <linearGradient id="g"><stop stop-color="#f00"/><stop offset="1" stop-color="#f00"/></linearGradient>
              <rect width="20" height="20" style="fill:url(#g)"/>
            </svg>
            """;
        using var scene = new UiScene();
        var image = scene.Add<Image>(20, 20);
        image.Sprite = SvgSprite.Parse("Gradient", drawing);
        scene.Run();

        var (atlas, uv) = (UiAtlas.Current.Texture, image.Mesh.Vertices[0].Uv0);
        // The first vertex gives the sprite's corner in the atlas; adding 10 moves to the middle
        // of the 20 x 20 drawing, away from blended edges.
        var (x, y) = ((int)(uv.X * atlas.Width) + 10, (int)(uv.Y * atlas.Height) + 10);
        var (region, pixels) = atlas.Written.Single(written => IsWithin(x - written.Region.X, written.Region.Width) && IsWithin(y - written.Region.Y, written.Region.Height));
        // The upload holds four bytes per pixel, row by row, relative to its region. A point 10
        // across and 10 down in a region 24 wide starts at byte (10 * 24 + 10) * 4 = 1000.
        Assert.Equal([255, 0, 0, 255], pixels.AsSpan(((y - region.Y) * region.Width + x - region.X) * 4, 4).ToArray());

        static bool IsWithin(int offset, int length) => offset >= 0 && offset < length;
    }

    /// <summary>
    /// The cases are broken XML, a wrong root element, a missing size and a border with two
    /// numbers. Assert.Throws accepts the exact type alone, so an XmlException that got through
    /// would fail the test.
    /// </summary>
    [Theory]
    [InlineData("<svg")]
    [InlineData("<html/>")]
    [InlineData("<svg xmlns=\"http://www.w3.org/2000/svg\"/>")]
    [InlineData("<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"9\" height=\"9\" data-border=\"1 2\"/>")]
    public void The_error_for_an_invalid_SVG_names_the_sprite(string text) =>
        Assert.Contains("Broken", Assert.Throws<FormatException>(() => SvgSprite.Parse("Broken", text)).Message);

    /// <summary>
    /// Draws at double scale so that small shape differences cover more pixels. Premultiplied alpha
    /// makes colour count in proportion to its opacity.
    /// </summary>
    private static byte[] Draw(SKPicture picture)
    {
        var size = picture.CullRect;
        using var bitmap = new SKBitmap(new SKImageInfo((int)size.Width * 2, (int)size.Height * 2, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(2);
        canvas.DrawPicture(picture);
        return bitmap.GetPixelSpan().ToArray();
    }
}
