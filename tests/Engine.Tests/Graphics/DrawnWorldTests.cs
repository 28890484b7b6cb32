/*
 * Checks what ends up in a camera's draw list: culling, instancing, tints, draw order, and the
 * tracking of changed and moving objects. Make places objects that share one mesh and one
 * material, a frame or a direct CullAll rebuilds the list, and Seen reads it. The list keeps ids,
 * placements and tints in parallel, and each drawn item points at its range in them by First and
 * Count. The camera stays at its default place and looks towards positive z, so objects at
 * negative z are behind it.
 */
using System.Numerics;
using Korvex.Engine.Entities;
using Korvex.Engine.Graphics;
using Korvex.Engine.Terrain;

namespace Korvex.Engine.Tests.Graphics;

/// <summary>Tests the cameras' draw lists, headless.</summary>
public sealed class DrawnWorldTests : IDisposable
{
    private readonly TestHost _host = new();
    private readonly Mesh _mesh = new() { Positions = [new(-1, 0, -1), new(0, 2, 0), new(1, 0, 1)], Parts = [[0, 1, 2]] };
    private readonly Material _material = new(new Shader("Test", ""));
    private readonly Camera _camera;

    public DrawnWorldTests()
    {
        _camera = new SceneObject("Camera").AddComponent<Camera>();
        _camera.Far = 2000;
    }

    /// <summary>
    /// Looked up again at each use, so it follows the latest culling; it fails if the camera has no
    /// view, for example before the first frame.
    /// </summary>
    private DrawList Seen => CameraList.Current.ViewOf(_camera)!.List;

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Identical_objects_are_instanced_and_those_out_of_view_are_culled()
    {
        // Twenty in a row and 25 rows, x from -10 to 9 and z from 60 to 84, all in view; the next
        // object lies behind the camera and would make the count 501.
        for (var i = 0; i < 500; i++) Make(new Vector3(i % 20 - 10, 0, 60 + i / 20));
        Make(new Vector3(0, 0, -200));

        _host.Run();

        Assert.Equal(500, Assert.Single(Seen.Opaque).Count);
    }

    [Fact]
    public void An_object_that_its_shader_lifts_onto_the_terrain_is_not_culled()
    {
        var hill = new HeightGrid(new Vector2(-50, 0), 50, 2, 2) { [1, 1] = 60 };
        TerrainHeightMap.Show(hill);
        // Both lie 60 below the camera at a distance of only 50, outside its view. A lift by the
        // hill's 60 brings the second one to height 0, and only its shader declares _GroundHeight.
        var buried = Make(new Vector3(0, -60, 50));
        var junction = Make(new Vector3(0, -60, 50));
        junction.Material = new Material(new Shader("Junction", "", [new ShaderProperty("_GroundHeight", ShaderValue.Of((Texture?)null), [])]));

        _host.Run();

        Assert.False(Seen.Shows(buried.InstanceIds[0]));
        Assert.True(Seen.Shows(junction.InstanceIds[0]));
    }

    [Fact]
    public void A_tint_affects_one_instance_without_an_extra_draw_call()
    {
        var (tinted, plain) = (Make(new Vector3(0, 0, 50)), Make(new Vector3(4, 0, 50)));
        var block = new PropertyBlock();
        block.SetColor("_ColorOverlay", new Color(1, 0, 0, 0.5f));
        tinted.SetBlock(block);

        _host.Run();
        Assert.Single(Seen.Opaque);
        // Tints has the same order as Ids, so an instance is found by its id; a W of 0 means that
        // no tint is applied.
        Assert.Equal(new Vector4(1, 0, 0, 0.5f), Seen.Tints[Seen.Ids.IndexOf(tinted.InstanceIds[0])]);
        Assert.Equal(0, Seen.Tints[Seen.Ids.IndexOf(plain.InstanceIds[0])].W);
    }

    [Fact]
    public void Property_block_values_accumulate_and_do_not_change_the_material()
    {
        var junction = Make(new Vector3(0, 0, 50));
        Make(new Vector3(4, 0, 50));
        var block = new PropertyBlock();
        block.SetMatrix(ShaderNames.Id("_Road1Matrix"), Matrix4x4.CreateTranslation(7, 0, 0));
        junction.SetBlock(block);

        var changed = new PropertyBlock();
        // SetBlock replaces the whole block, so the present values are fetched first and the
        // colour is added to them. Without this step the road matrix would be lost.
        junction.GetBlock(changed);
        changed.SetColor("_ColorOverlay", new Color(1, 0, 0));
        junction.SetBlock(changed);
        _host.Run();

        // The matrix cannot be given per instance as a tint can, so this object gets an item of
        // its own and the plain neighbour stays in a second one.
        var own = Seen.Opaque.Single(static i => i.Block is not null);
        Assert.Equal(7, own.Block!.GetMatrix("_Road1Matrix").M41);
        Assert.Equal(1, Seen.Tints[own.First].W);
        Assert.Equal(0, _material.Values.Count);
        Assert.Equal(2, Seen.Opaque.Count);
    }

    [Fact]
    public void Moving_hiding_layers_and_destroying_show_in_the_same_frame()
    {
        var renderers = Enumerable.Range(0, 6).Select(i => Make(new Vector3(i, 0, 50))).ToArray();
        _host.Run();
        // Each of the first five objects leaves the view in a different way; the last moves to z
        // 900, still within the far distance of 2000, and has to be found at its new place.
        renderers[0].Transform.Position = new Vector3(0, 0, -500);
        renderers[1].Enabled = false;
        renderers[2].Owner.SetActive(false);
        renderers[3].Owner.Layer = 7;
        _camera.LayerMask = ~(1 << 7);
        EngineObject.Destroy(renderers[4].Owner);
        renderers[5].Transform.Position = new Vector3(0, 0, 900);

        // Cull before the frame ends: an object marked for destruction must not be drawn in its last frame.
        CameraList.Current.CullAll();

        Assert.Equal([renderers[5].InstanceIds[0]], Seen.Ids.ToArray());
        Assert.Equal(900, Seen.Placements[0].M43);
    }

    [Fact]
    public void Transparent_objects_are_drawn_back_to_front()
    {
        _material.Queue = DrawQueue.Transparent;
        // Created in mixed order, so that neither the order of creation nor its reverse gives the
        // expected 110, 70, 50, 30.
        foreach (var z in (float[])[70, 30, 110, 50]) Make(new Vector3(0, 0, z));

        _host.Run();

        Assert.Empty(Seen.Opaque);
        Assert.Equal([110f, 70, 50, 30], Seen.Transparent.Select(t => Seen.Placements[t.Item.First].M43));
    }

    [Fact]
    public void Culling_a_large_town_again_allocates_nothing()
    {
        // The meshes share their arrays but are separate objects, so they cannot be instanced
        // together and give 30 items.
        var meshes = Enumerable.Range(0, 30).Select(_ => new Mesh { Positions = _mesh.Positions, Parts = _mesh.Parts }).ToArray();
        for (var i = 0; i < 5000; i++) Make(new Vector3(i % 100 * 6 - 300, 0, 100 + i / 100 * 8), meshes[i % meshes.Length]);
        var moving = Make(new Vector3(0, 0, 50), meshes[0]);
        // These frames let the lists grow to their full size before allocations are counted.
        _host.Run(3);

        Assert.Equal(0, Allocations.Of(() =>
        {
            for (var i = 0; i < 50; i++)
            {
                moving.Transform.LocalPosition += new Vector3(0.1f, 0, 0);
                CameraList.Current.CullAll();
            }
        }));
        Assert.Equal(meshes.Length, Seen.Opaque.Count);
    }

    /// <summary>
    /// Changes.Version counts reported changes. An object that changes frame after frame is marked
    /// as moving and reports nothing more; once it has rested, one last report brings it back among
    /// the still ones.
    /// </summary>
    [Theory]
    [InlineData("position")]
    [InlineData("mesh")]
    [InlineData("material")]
    public void An_object_that_keeps_changing_counts_as_moving_until_it_settles(string changed)
    {
        var sail = Make(new Vector3(0, 0, 50));
        var world = DrawnWorld.Current;
        _host.Run(2);
        // Enough frames for the object to be marked as moving, so the version read next already
        // contains the reports from that.
        Animate(3);
        var still = world.Changes.Version;

        Animate(10);
        Assert.Equal(still, world.Changes.Version);
        Assert.True(Assert.Single(Seen.Opaque).IsMoving);

        _host.Run(60);
        Assert.Equal(still + 1, world.Changes.Version);
        Assert.False(Assert.Single(Seen.Opaque).IsMoving);

        void Animate(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                if (changed == "position") sail.Transform.LocalPosition += Vector3.UnitX * 0.1f;
                else if (changed == "mesh") _mesh.MarkChanged();
                else _material.Values.SetFloat("_Pulse", Time.Seconds);
                _host.Run();
            }
        }
    }

    [Fact]
    public void A_single_move_reports_the_old_and_the_new_region()
    {
        var house = Make(new Vector3(0, 0, 50));
        _host.Run();
        var changes = DrawnWorld.Current.Changes;
        var version = changes.Version;
        // Read before the move, because Bounds follows the object.
        var before = house.Bounds;

        house.Transform.Position = new Vector3(9, 0, 50);
        _host.Run();

        // One report for the region left and one for the region entered; the version before the
        // move is the index of the first.
        Assert.Equal(version + 2, changes.Version);
        Assert.Equal((before, house.Bounds), (changes[version].Bounds, changes[version + 1].Bounds));
    }

    [Fact]
    public void The_moving_mark_of_an_entity_covers_its_descendants_until_it_is_removed()
    {
        var world = EntityWorld.Default;
        var root = world.Create();
        world.Set(root, new EntityTransform(new Vector3(0, 0, 50), Quaternion.Identity));
        // One child is added before the mark and one after it, so the mark has to reach existing
        // descendants as well as later ones.
        AddChild();
        world.Set(root, new Moving());
        AddChild();

        // As long as a changing object gets to settle in the test above; an explicit mark must not
        // run out by itself.
        _host.Run(60);
        Assert.True(Assert.Single(Seen.Opaque) is { IsMoving: true, Count: 2 });

        world.Remove<Moving>(root);
        _host.Run();
        Assert.True(Assert.Single(Seen.Opaque) is { IsMoving: false, Count: 2 });

        void AddChild()
        {
            var child = world.Create();
            world.Set(child, new RenderMesh(_mesh, 0, _material, Layer: 1));
            world.Set(child, new ChildOf(root));
        }
    }

    /// <summary>
    /// Sharing the mesh and material lets the objects be instanced; a test that changes either one
    /// changes all objects made with it.
    /// </summary>
    private MeshRenderer Make(Vector3 position, Mesh? mesh = null)
    {
        var renderer = new SceneObject("House").AddComponent<MeshRenderer>();
        renderer.Material = _material;
        renderer.Mesh = mesh ?? _mesh;
        renderer.Transform.Position = position;
        return renderer;
    }
}
