/*
 * Checks the meshes that the procedural images generate: distorted quads, nine-slices, paths, mesh
 * images and bent elements. A test describes its object in a short text, shows it on a WidgetStage
 * and compares vertices, texture coordinates, colours or index counts with values worked out by
 * hand. When a property changes after the first Show, the stage's host must run again before the
 * mesh is read.
 */
using System.Numerics;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;
using Korvex.Quendel.UI.Widgets;

namespace Korvex.Quendel.Tests.Widgets;

public sealed class ProceduralImageTests
{
    /// <summary>
    /// With the pivot in the lower left corner, local coordinates run from 0 to 100. Like the path
    /// below, this is a fragment that the tests complete to a full description.
    /// </summary>
    private const string Square = "rect: { pivot: [0, 0], size: [100, 100] }";
    /// <summary>
    /// Both directions lie along the line between the two anchors, so the curve is a straight line
    /// from x 0 to 100.
    /// </summary>
    private const string StraightPath = "_positions: [{ _anchor: [0, 0], _direction: [30, 0] }, { _anchor: [1, 0], _direction: [30, 0] }]";

    /// <summary>
    /// A border of 10 in a texture of 40 puts the cuts at texture coordinates 0.25 and 0.75.
    /// </summary>
    private static Sprite Bordered => new("Bordered", new Texture(40, 40), new(0, 0, 40, 40), new Vector2(40), new Vector4(10));

    /// <summary>
    /// A quarter of 100 leaves a strip 25 wide at the side where the fill starts. Y points up, so
    /// filling from the top keeps 75 to 100.
    /// </summary>
    [Theory]
    [InlineData("LeftToRight", 0, 0, 25, 100)]
    [InlineData("TopToBottom", 0, 75, 100, 100)]
    [InlineData("RightToLeft", 75, 0, 100, 100)]
    [InlineData("BottomToTop", 0, 0, 100, 25)]
    public void A_plain_quad_fills_from_its_side(string direction, float left, float bottom, float right, float top)
    {
        using var stage = new WidgetStage($"{Square}, components: [{{ type: DistortedImage, _fill: true, _fillAmount: 0.25, _fillDirection: {direction} }}]");

        var points = WidgetStage.Points(stage.Show<DistortedImage>());

        Assert.Equal((new Vector2(left, bottom), new Vector2(right, top)), (points.Aggregate(Vector2.Min), points.Aggregate(Vector2.Max)));
    }

    /// <summary>
    /// The columns change at x 10 and 90, and each has three patches. A fill of 0.05 ends at x 5,
    /// halfway through the left border, so one column remains and u is half of 0.25. At 0.95 the
    /// end is halfway through the right border, at 0.75 + 0.125 = 0.875.
    /// </summary>
    [Theory]
    [InlineData(0.05f, 3, 0.125f)]
    [InlineData(0.5f, 6, 0.5f)]
    [InlineData(0.95f, 9, 0.875f)]
    [InlineData(1, 9, 1)]
    public void A_nine_slice_fill_ends_at_its_amount_with_texture_and_colour_cut_there(float fill, int patches, float u)
    {
        using var stage = new WidgetStage($$"""
            {{Square}}, components: [{ type: DistortedImage, _fill: true, _colorFillType: GradientLeftToRight, _color: "#000", _opacity: 0.5 }]
            """);
        var image = stage.Show<DistortedImage>();
        image.Sprite = Bordered;
        image.FillAmount = fill;
        stage.Host.Run();

        // Going through the indices considers just the vertices that are drawn; the rightmost of
        // them marks the end of the fill.
        var end = image.Mesh.Indices.ToArray().Select(index => image.Mesh.Vertices[index]).MaxBy(static vertex => vertex.Position.X);
        Assert.Equal(patches * 6, image.Mesh.IndexCount);
        Assert.Equal(fill * 100, end.Position.X, 0.01f);
        Assert.Equal(u, end.Uv0.X, 0.001f);
        Assert.Equal(fill * 255, end.Color.R, 1f);
        Assert.Equal(128, end.Color.A);
    }

    [Fact]
    public void A_distorted_image_is_hit_only_inside_its_shape()
    {
        // The left edge now slants from x 0 at the bottom to 50 at the top. Both points have the
        // same x, so the height decides: the lower one is right of the edge, the upper one left of
        // it and outside.
        using var stage = new WidgetStage($"{Square}, components: [{{ type: DistortedImage, _offsetTopLeft: [50, 0] }}]");
        stage.Show<DistortedImage>();

        Assert.True(EventSystem.Current.IsOverUi(new Vector2(810, 460)));
        Assert.False(EventSystem.Current.IsOverUi(new Vector2(810, 540)));
    }

    /// <summary>
    /// Positive frames lengthen the path beyond its ends and add a cross section at either side: 10
    /// and 20 give -10 to 120. Negative ones shorten it without adding any. Each cross section has
    /// two points, at y -2 and 2.
    /// </summary>
    [Theory]
    [InlineData("_center: 0.5", 0, 100, 25)]
    [InlineData("_subSegments: 0", 0, 100, 2)]
    [InlineData("_subSegments: 0, _leftFrame: 10, _rightFrame: 20", -10, 120, 4)]
    [InlineData("_subSegments: 0, _leftFrame: -10, _rightFrame: -20", 10, 80, 2)]
    [InlineData("_subSegments: 0, _fill: true, _fillAmount: 0.3", 0, 30, 2)]
    public void A_path_starts_and_ends_where_frames_and_fill_say(string fields, float start, float end, int crossSections)
    {
        using var stage = new WidgetStage($"{Square}, components: [{{ type: PathImage, {StraightPath}, {fields} }}]");

        var points = WidgetStage.Points(stage.Show<PathImage>());

        Assert.Equal((new Vector2(start, -2), new Vector2(end, 2), crossSections * 2), (points[0], points[^1], points.Length));
    }

    [Fact]
    public void A_path_keeps_the_borders_of_its_sprite_and_may_leave_out_the_centre()
    {
        using var stage = new WidgetStage($"{Square}, components: [{{ type: PathImage, {StraightPath}, _subSegments: 0, _width: 30, _fillCenter: false }}]");
        var path = stage.Show<PathImage>();
        path.Sprite = Bordered;
        stage.Host.Run();

        Assert.Equal([0, 10, 90, 100], WidgetStage.Points(path).Select(static point => point.X).Distinct());
        Assert.Equal([-15, -5, 5, 15], WidgetStage.Points(path).Select(static point => point.Y).Distinct());
        Assert.Equal([0, 0.25f, 0.75f, 1], path.Mesh.Vertices.ToArray().Select(static vertex => vertex.Uv0.X).Distinct());
        // Three by three patches without the middle one leave eight, with two triangles each.
        Assert.Equal(8 * 6, path.Mesh.IndexCount);
    }

    [Fact]
    public void A_mesh_image_multiplies_its_gradient_by_matching_vertex_colours_and_refuses_unreadable_meshes()
    {
        using var stage = new WidgetStage("""
            components: [{ type: MeshImage, _colorGradientType: GradientLeftToRight, _colorGradientSource: Uv2, _additionalColor3: "#00F" }]
            """);
        var image = stage.Show<MeshImage>();
        // The setting Uv2 reads the array Uv1, since Uv0 holds zeros alone and could not produce a
        // gradient. Its x values 0, 1, 0 give white, blue, white, and multiplying by the vertex
        // colours white, white, red gives the expected result.
        image.SourceMesh = new Mesh
        {
            Positions = new Vector3[3],
            Uv0 = new Vector2[3],
            Uv1 = [new(0, 0), new(1, 0), new(0, 1)],
            Parts = [[0, 1, 2]],
            Colors = [Vector4.One, Vector4.One, Color.Red.ToVector()],
        };
        stage.Host.Run();
        Assert.Equal([Color.White, Color.Blue, Color.Red], image.Mesh.Vertices.ToArray().Select(static vertex => (Color)vertex.Color));

        image.SourceMesh = new Mesh { Name = "Locked", IsReadable = false };
        stage.Host.Run(3);
        Assert.Equal(0, image.Mesh.VertexCount);
        // Three runs with the unreadable mesh log one error and not one per run.
        Assert.Contains("Locked", Assert.Single(stage.Host.Log.Errors));
    }

    [Fact]
    public void A_bend_keeps_its_curve_in_another_unit_and_ends_when_disabled()
    {
        using var stage = new WidgetStage("rect: { size: [100, 20] }, components: [GradientImage, { type: BendCanvasElement, _mode: Radius, _savedProperty: 50 }]");
        var bend = stage.Show<BendCanvasElement>();
        var image = stage.Show<GradientImage>();

        // The width 100 over a radius of 50 is 2 radians, or 114.59 degrees, so changing the unit
        // converts the stored value and keeps the shape.
        bend.Mode = CurvatureMode.AbsoluteAngle;
        bend.SetDirty();
        stage.Host.Run();
        Assert.Equal(114.59f, bend.AbsoluteCurvature, 0.01f);
        // The corner (-50, -10) lies 40 from the circle's centre at (0, -50) and is turned by 1
        // radian: x is -40 sin 1 = -33.66, y is 40 cos 1 - 50 = -28.39.
        Assert.Equal(new Vector2(-33.66f, -28.39f), WidgetStage.Points(image)[0]);

        bend.Enabled = false;
        stage.Host.Run();
        Assert.Equal(new Vector2(-50, -10), WidgetStage.Points(image)[0]);
    }
}
