/*
 * Builds small interfaces on canvases, draws them to a real window and checks single pixels, or
 * the state of texture uploads, against worked-out values. A test passes its body to window.Run,
 * makes objects with Canvas and Add, calls Draw or Step, and compares colours with Same. An added
 * element is centred on its canvas unless moved, so 600 units span pixels 110 to 210 across and 40
 * to 140 up. Pixel rows count from the bottom.
 */
using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;
using SkiaSharp;

namespace Korvex.Engine.Desktop.Tests;

/// <summary>The UI as it appears on a window of 320 x 180, where six units are a pixel.</summary>
public sealed class CanvasTests(WindowFixture window)
{
    private static readonly Color _red = Color.Parse("#C8472D");
    private static readonly Color _teal = Color.Parse("#1F7D74");

    [Fact]
    public void Higher_canvases_cover_lower_ones_and_corners_are_round() => window.Run(test =>
    {
        var (low, high) = (Canvas("UiLayer_1"), Canvas("UiLayer_3"));
        // The card is added first but has the higher sorting layer, so it must still cover the
        // chip.
        var (card, chip) = (Add<Image>(high, 600, 600), Add<Image>(low, 1200, 300));
        (card.Color, card.CornerRadius, chip.Color) = (_red, 300, _teal);

        test.Draw();

        Same(_red, test.Pixel(new Vector2(160, 90)));
        Same(_teal, test.Pixel(new Vector2(100, 90)));
        // A radius of 300 units is 50 pixels, which makes the card a circle around (160, 90). This
        // point is 45 pixels off both ways, about 64 in all, so it lies outside.
        Same(Color.Black, test.Pixel(new Vector2(115, 135)));
    });

    [Fact]
    public void Masks_cut_and_groups_fade() => window.Run(test =>
    {
        var canvas = Canvas();
        var mask = Add<RectMask>(canvas, 600, 600);
        mask.Owner.AddComponent<CanvasGroup>().Alpha = 0.5f;
        // The white child reaches from pixel 60 to 260, but its parent mask starts at 110, between
        // the two pixels read below. The group's alpha halves white to about 0.5.
        Add<Image>(mask.Owner, 1200, 300).Color = Color.White;

        test.Draw();

        Assert.InRange(test.Pixel(new Vector2(112, 90)).G, 0.48f, 0.52f);
        Same(Color.Black, test.Pixel(new Vector2(108, 90)));
    });

    [Fact]
    public void A_backdrop_blurs_and_covers_what_lies_below() => window.Run(test =>
    {
        var left = Add<Image>(Canvas("UiLayer_1"), 960, 1080);
        (left.Color, left.Rectangle.AnchoredPosition) = (Color.White, new Vector2(-480, 0));
        // Half red over white gives (1, 0.5, 0.5), over black (0.5, 0, 0). The blur is 10 pixels
        // wide, so at the white edge, pixel 160, green falls near 0.25 instead of 0.5 or 0.
        var backdrop = Add<Backdrop>(Canvas("UiLayer_2"), 1920, 1080);
        (backdrop.Color, backdrop.Blur) = (new Color(1, 0, 0, 0.5f), 60);

        test.Draw();

        Same(new Color(1, 0.5f, 0.5f), test.Pixel(new Vector2(40, 90)));
        Same(new Color(0.5f, 0, 0), test.Pixel(new Vector2(280, 90)));
        Assert.InRange(test.Pixel(new Vector2(160, 90)).G, 0.15f, 0.35f);
    });

    [Theory]
    [InlineData(0)]
    [InlineData(0.5f)]
    [InlineData(1)]
    public void A_second_backdrop_darkens_no_further_also_while_it_fades(float alpha) => window.Run(test =>
    {
        Add<Image>(Canvas("UiLayer_1"), 1920, 1080).Color = Color.White;
        // One backdrop leaves 1 - 0.6 = 0.4 of white. Two that simply stacked would leave 0.4 *
        // 0.4 = 0.16, or 0.28 with the upper one at half alpha.
        foreach (var layer in (string[])["UiLayer_2", "UiLayer_3"])
        {
            var backdrop = Add<Backdrop>(Canvas(layer), 1920, 1080);
            backdrop.Color = new Color(0, 0, 0, 0.6f);
            if (layer == "UiLayer_3") backdrop.Owner.AddComponent<CanvasGroup>().Alpha = alpha;
        }

        test.Draw();

        Same(new Color(0.4f, 0.4f, 0.4f), test.Pixel(new Vector2(160, 90)));
    });

    [Fact]
    public void A_texture_is_drawn_upright_and_a_destroyed_one_is_not_drawn() => window.Run(test =>
    {
        byte[] red = [200, 0, 0, 255], blue = [0, 0, 200, 255];
        // The first row of bytes is the bottom one, so red belongs at y = 20. Point filtering
        // keeps the rows from mixing, and 200 / 255 is 0.78, above the 0.7 asked for.
        var texture = new Texture(1, 2, [.. red, .. blue]) { Filter = TextureFilter.Point };
        Add<RawImage>(Canvas(), 600, 1080).Texture = texture;

        test.Draw();
        Assert.True(test.Pixel(new Vector2(160, 20)).R > 0.7f);
        Assert.True(test.Pixel(new Vector2(160, 160)).B > 0.7f);

        EngineObject.DestroyNow(texture);
        test.Draw();
        Same(Color.Black, test.Pixel(new Vector2(160, 20)));
    });

    [Fact]
    public void A_material_tints_a_graphic() => window.Run(test =>
    {
        var image = Add<Image>(Canvas(), 600, 600);
        image.Material = new Material(Graphic.DefaultMaterial);
        image.Material.Values.SetColor("_ColorOverlay", _red);

        test.Draw();

        Same(_red, test.Pixel(new Vector2(160, 90)));
    });

    [Theory]
    [InlineData(Quality.VeryLow)]
    [InlineData(Quality.High)]
    public void A_canvas_in_the_scene_keeps_the_colours_of_the_screen(int quality) => window.Run(test =>
    {
        Quality.Set(quality);
        WindowTest.Camera(new Vector3(0, 0, -20), 0);
        var canvas = Canvas();
        canvas.GetComponent<Canvas>()!.RenderKind = CanvasKind.World;
        // At this scale 800 units are 8 world units, small enough at a distance of 20 to leave
        // pixel 20 black.
        canvas.Transform.LocalScale = new Vector3(0.01f);
        canvas.Transform.LocalPosition = Vector3.Zero;
        Add<Image>(canvas, 800, 800).Color = _teal;

        test.Draw();
        test.Draw();

        Same(_teal, test.Pixel(new Vector2(160, 90)), 0.05f);
        Same(Color.Black, test.Pixel(new Vector2(20, 90)));
    });

    [Fact]
    public void New_pictures_below_an_opaque_screen_are_uploaded_one_by_one_while_it_stands_still() => window.Run(test =>
    {
        Texture[] pictures = [new(1, 1, new byte[4]), new(1, 1, new byte[4])];
        foreach (var picture in pictures) Add<RawImage>(Canvas("UiLayer_1"), 100, 100).Texture = picture;
        // 3000 units exceed the window's 1920 x 1080, so this opaque image hides both pictures and
        // the first frame need not upload them.
        Add<Image>(Canvas("UiLayer_2"), 3000, 3000).Color = _teal;
        test.Draw();
        Assert.All(pictures, static picture => Assert.Null(picture.Gpu));

        while (test.Step()) Assert.Contains(pictures, static picture => picture.Gpu is null);
        // Step has now returned false for the first time, with just one of the two pictures
        // uploaded. The next Step takes the other.
        Assert.Single(pictures, static picture => picture.Gpu is null);
        test.Step();
        Assert.All(pictures, static picture => Assert.NotNull(picture.Gpu));
    });

    [Fact]
    public void A_photograph_is_uploaded_no_larger_than_it_is_shown_and_sharpens_when_it_grows() => window.Run(test =>
    {
        var shown = Add<RawImage>(Canvas(), 240, 180);
        shown.Texture = ImageReader.Read(Stripes(640, 480, stripeWidth: 2));
        // The counter is a running total, so the difference is taken. 240 x 180 units are 40 x 30
        // pixels, a sixteenth of the picture's width and height.
        var uploadedBytes = GpuTexture.UploadedImageBytes;
        test.Draw();
        Assert.Equal(40 * 30 * 4, GpuTexture.UploadedImageBytes - uploadedBytes);

        // At half the picture's size each stripe is a pixel wide.
        shown.Rectangle.SizeDelta = new Vector2(1920, 1440);
        // Until a larger version is uploaded, neighbouring stripes are averaged towards grey and
        // the two pixels hardly differ.
        test.StepUntil(() => MathF.Abs(test.Pixel(new Vector2(160, 90)).G - test.Pixel(new Vector2(161, 90)).G) > 0.9f);
    });

    private static byte[] Stripes(int width, int height, int stripeWidth)
    {
        using var picture = new SKBitmap(width, height);
        for (var x = 0; x < width; x++)
            for (var y = 0; y < height; y++) picture.SetPixel(x, y, x / stripeWidth % 2 == 0 ? SKColors.Black : SKColors.White);
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    private static SceneObject Canvas(string layer = "UiLayer_0")
    {
        var made = new SceneObject(layer, new RectTransform());
        var canvas = made.AddComponent<Canvas>();
        (canvas.RenderKind, canvas.SortingLayer) = (CanvasKind.Camera, layer);
        return made;
    }

    private static T Add<T>(SceneObject parent, float width, float height) where T : Component
    {
        var made = new SceneObject(typeof(T).Name, new RectTransform { SizeDelta = new Vector2(width, height) });
        made.SetParent(parent, keepWorldPlacement: false);
        return made.AddComponent<T>();
    }

    /// <summary>
    /// The distance spans all four channels, alpha included. 0.02 is about 5 steps of 255 in one
    /// channel, enough for rounding to 8 bits.
    /// </summary>
    private static void Same(Color expected, Color actual, float tolerance = 0.02f) =>
        Assert.True(Vector4.Distance(expected.ToVector(), actual.ToVector()) <= tolerance, $"{actual} instead of {expected}");
}
