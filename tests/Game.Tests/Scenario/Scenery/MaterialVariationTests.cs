/*
 * Checks how tint and overlay colours reach renderers, through property blocks on scene objects
 * and through materials on converted entities. Part builds the renderers from one shared material
 * and one single-triangle mesh, so a replaced material shows up as a different reference. The
 * first test reads the colours back from a renderer's block. The other two convert an object tree
 * into the default entity world, run the host so that its systems apply the colours, and then look
 * at the RenderMesh of the linked entities.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Entities;
using Korvex.Engine.Graphics;
using Korvex.Engine.Physics;
using Korvex.Utilities.Scenario;

namespace Korvex.Vantor.Tests.Scenario.Scenery;

public sealed class MaterialVariationTests : IDisposable
{
    private readonly TestHost _host = new();
    private readonly Material _material = new(new Shader("Test", ""));
    private readonly Mesh _mesh = new() { Positions = [Vector3.Zero, Vector3.One, Vector3.UnitY], Parts = [[0, 1, 2]] };

    private static EntityWorld World => EntityWorld.Default;

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Setters_share_one_block_on_all_renderers_and_keep_what_was_in_it()
    {
        var house = Part(null);
        var roof = Part(house.Owner);
        var block = new PropertyBlock();
        // A value that no colour setter touches; it has to survive each later write to the block.
        block.SetFloat("_DepthShift", 2);
        house.SetBlock(block);
        // The object stays inactive while components are added, so the applier list is filled
        // before activation. The null entry in that list must be tolerated.
        house.Owner.SetActive(false);
        var properties = house.Owner.AddComponent<ObjectMaterialInstanceProperties>();
        var variation = house.Owner.AddComponent<SetColorVariation>();
        var control = house.Owner.AddComponent<StructureMaterialControl>()
            .With(("_appliers", new List<ObjectMaterialInstanceProperties?> { null, properties }));
        house.Owner.SetActive(true);

        variation.Color = Color.Blue;
        control.SetInvalid();
        // The tint arrives at once, but the overlay stays at transparent white until
        // UpdateAppliers runs.
        Assert.Equal((Color.Blue, new Color(1, 1, 1, 0), 2f), Shown());
        control.UpdateAppliers();
        Assert.Equal((Color.Blue, Color.Red, 2f), Shown());
        control.SetValid();
        control.UpdateAppliers();
        // The valid state keeps the red and only sets its alpha to 0.
        Assert.Equal((Color.Blue, Color.Red.WithAlpha(0), 2f), Shown());
        // Asks for indices -1 to 2: the parent is 0, its child 1, and an index outside the list
        // gives null.
        Assert.Equal([null, house, roof, null], Enumerable.Range(-1, 4).Select(properties.GetRenderer));

        (Color, Color, float) Shown()
        {
            // Reads the child's block although the test wrote only to the parent's, which proves
            // that both got the same values.
            roof.GetBlock(block);
            return (block.GetColor("_ColorVariation"), block.GetColor("_ColorOverlay"), block.GetFloat("_DepthShift"));
        }
    }

    [Fact]
    public void Converted_objects_share_one_material_for_each_colour()
    {
        var houses = new[] { Color.Red, Color.Red, Color.Blue }.Select(color =>
        {
            var house = Part(null).Owner;
            Part(house);
            house.AddComponent<SetColorVariation>().Color = color;
            return EntityConversion.Convert(house, World);
        }).ToList();

        _host.Run();

        // Three houses with two parts each come down to two distinct materials, red first because
        // the red houses were converted first.
        var materials = houses.SelectMany(static house => World.Get<LinkedGroup>(house).Members).Select(MaterialOf).Distinct().ToList();
        Assert.Equal([Color.Red, Color.Blue], materials.Select(static material => material.Values.GetColor("_ColorVariation")));
        // The source material must stay untouched, as the colours belong on copies.
        Assert.Equal(0, _material.Values.Count);
        Assert.True(World.Query(typeof(ColorVariationInfo)).IsEmpty);
        World.Stop();
        Assert.All(materials, static material => Assert.True(material.IsDestroyed));
    }

    [Fact]
    public void A_colour_reaches_children_but_not_grandchildren()
    {
        var root = new SceneObject("Root");
        // The inner call makes the child and the outer one the grandchild, so members holds root,
        // child and grandchild in that order.
        Part(Part(root).Owner);
        var members = World.Get<LinkedGroup>(EntityConversion.Convert(root, World)).Members;

        ApplyColorVariationSystem.Request(World, members[0], Color.Red);
        _host.Run();

        Assert.NotSame(_material, MaterialOf(members[1]));
        Assert.Same(_material, MaterialOf(members[2]));
        Assert.Empty(_host.Log.Errors);
    }

    private static Material MaterialOf(Entity entity) => World.Get<RenderMesh>(entity).Material;

    private MeshRenderer Part(SceneObject? parent)
    {
        var part = new SceneObject("Part") { Layer = Layers.Scenery };
        part.SetParent(parent);
        var renderer = part.AddComponent<MeshRenderer>();
        renderer.Material = _material;
        renderer.Mesh = _mesh;
        return renderer;
    }
}
