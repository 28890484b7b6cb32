/*
 * Checks which entities reach a camera's draw list, and how a tree of scene objects is converted
 * into entities. The tests place pieces in the default entity world, which the host draws in its
 * frames, and count the instances of a mesh that one camera would draw. CountOf runs a frame
 * before it reads the list, so a change to the world needs no separate step. Each test makes its
 * own meshes, because the counts tell them apart by reference.
 */
using System.Numerics;
using Korvex.Engine.Entities;
using Korvex.Engine.Graphics;
using Korvex.Engine.Physics;

namespace Korvex.Engine.Tests.Entities;

public sealed class EntityDrawingTests : IDisposable
{
    private readonly TestHost _host = new();
    private readonly EntityWorld _world = EntityWorld.Default;

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_hidden_entity_is_not_drawn_but_is_still_hit()
    {
        var camera = CameraAt(20f);
        var mesh = Cube();
        var house = Piece(mesh, Layers.Scenery);
        _world.Set(house, EntityCollider.Box(Vector3.One));
        Assert.Equal(1, CountOf(mesh, camera));

        // Layer 0 takes the piece out of the camera's view while its collider stays as it is.
        _world.Set(house, _world.Get<RenderMesh>(house) with { Layer = 0 });
        Assert.Equal(0, CountOf(mesh, camera));
        var hits = new List<RayHit>();
        // The segment runs from 5 above to 5 below the origin, through the middle of the unit box.
        _world.Colliders.Raycast([(new(0f, 5f, 0f), new(0f, -5f, 0f))], onlyNearest: true, hits);
        Assert.Equal(house, Assert.Single(hits).Entity);

        _world.Set(house, _world.Get<RenderMesh>(house) with { Layer = Layers.Scenery });
        Assert.Equal(1, CountOf(mesh, camera));
    }

    [Fact]
    public void Each_camera_selects_the_level_of_detail_by_its_own_distance()
    {
        var fence = _world.Create();
        _world.Set(fence, new EntityTransform(Vector3.Zero, Quaternion.Identity));
        // The two limits separate three ranges: fine up to 300, coarse up to 1000 and nothing
        // beyond.
        _world.Set(fence, new EntityDetailGroup(new DetailLevels(300f, 1000f), Vector3.Zero));
        Mesh fine = Cube(), coarse = Cube();
        for (var level = 0; level < 2; level++)
        {
            var piece = Piece(level == 0 ? fine : coarse, Layers.Scenery);
            _world.Set(piece, new ChildOf(fence));
            // The level is given as a bit mask: 1 for the fine piece and 2 for the coarse one.
            _world.Set(piece, new EntityDetail(fence, 1 << level));
        }

        var cameras = new[] { 299f, 301f, 1001f }.Select(CameraAt).ToArray();

        // The distances lie just beside the limits: 299 draws the fine mesh, 301 the coarse one
        // and 1001 neither.
        Assert.Equal([(1, 0), (0, 1), (0, 0)], cameras.Select(camera => (CountOf(fine, camera), CountOf(coarse, camera))));

        _world.Set(fence, new EntityTransform(new Vector3(0f, 0f, 100f), Quaternion.Identity));
        // The camera at -299 is now 399 away from the fence, which lies in the coarse range,
        // although the camera itself has not moved.
        Assert.Equal((0, 1), (CountOf(fine, cameras[0]), CountOf(coarse, cameras[0])));
    }

    [Fact]
    public void Frozen_scenery_still_changes_moves_and_vanishes()
    {
        var camera = CameraAt(20f);
        Mesh first = Cube(), second = Cube();
        var house = Piece(first, Layers.Scenery);
        _world.Set(house, new FrozenScenery(7));
        // These frames let the house be drawn as frozen scenery first, so that what follows
        // changes something already drawn.
        _host.Run(5);

        _world.Set(house, _world.Get<RenderMesh>(house) with { Mesh = second });
        Assert.Equal((0, 1), (CountOf(first, camera), CountOf(second, camera)));

        // The camera stands at -20 and looks towards the origin, so this position is behind it.
        _world.Set(house, new EntityTransform(new Vector3(0f, 0f, -500f), Quaternion.Identity));
        Assert.Equal(0, CountOf(second, camera));

        // Back in view before it is destroyed, or the count of 0 would prove nothing.
        _world.Set(house, new EntityTransform(Vector3.Zero, Quaternion.Identity));
        _world.Destroy(house);
        Assert.Equal(0, CountOf(second, camera));
    }

    [Fact]
    public void A_tree_of_objects_becomes_a_group_that_can_be_copied_and_drawn()
    {
        var camera = CameraAt(20f);
        Mesh walls = Cube(), roof = Cube();
        // The same triangles listed twice give the mesh two submeshes, each of which becomes an
        // entity of its own.
        walls.Parts = [walls.Parts[0], walls.Parts[0]];
        var house = Object("house", walls);
        var top = Object("roof", roof);
        top.SetParent(house, keepWorldPlacement: false);
        top.Transform.LocalPosition = Vectors.Up * 2f;
        top.AddComponent<Painted>();
        var shed = Object("shed", roof);
        shed.SetParent(house, keepWorldPlacement: false);
        // The shed shares the roof's mesh, so converting it despite its being inactive would show
        // as a second roof.
        shed.SetActive(false);

        var template = EntityConversion.Convert(house, _world);
        _world.MakeTemplate(template);
        EngineObject.DestroyNow(house);
        // The objects are destroyed and the template is not drawn itself, so nothing is visible
        // before the copy.
        Assert.Equal(0, CountOf(walls, camera));

        var copy = _world.Copy(template);
        _world.Set(copy, new EntityTransform(new Vector3(3f, 0f, 0f), Quaternion.Identity));

        // Two submeshes for the walls, and one for the roof.
        var members = _world.Get<LinkedGroup>(copy).Members;
        Assert.Equal(3, members.Count);
        Assert.Equal((2, 1), (CountOf(walls, camera), CountOf(roof, camera)));
        // Only the roof carried Painted, so one member has the component that its conversion adds.
        // Its position is the copy's 3 to the right plus its own 2 upwards.
        var painted = Assert.Single(members, _world.Has<FrozenScenery>);
        Assert.Equal(new Vector3(3f, 2f, 0f), _world.Get<LocalToWorld>(painted).Position);
    }

    [Fact]
    public void Converting_something_that_would_be_invisible_is_reported()
    {
        var lost = Object("lost", Cube());
        // No camera would draw this layer, and the conversion is expected to say so and name the
        // object.
        lost.Layer = 0;

        EntityConversion.Convert(lost, _world);

        Assert.Contains(_host.Log.Lines, line => line.Kind == LogKind.Error && line.Text.Contains("lost is on layer 0"));
    }

    private int CountOf(Mesh mesh, Camera camera)
    {
        _host.Run();
        // An item can stand for several instances, so their counts are added instead of counting
        // the items.
        return CameraList.Current.ViewOf(camera)!.List.Opaque.Where(item => item.Mesh == mesh).Sum(item => item.Count);
    }

    private static SceneObject Object(string name, Mesh mesh)
    {
        var made = new SceneObject(name) { Layer = Layers.Scenery };
        made.AddComponent<MeshRenderer>().Mesh = mesh;
        return made;
    }

    private static Camera CameraAt(float distance)
    {
        var holder = new SceneObject("camera");
        holder.Transform.Position = new Vector3(0f, 0f, -distance);
        var camera = holder.AddComponent<Camera>();
        // Lies well beyond the farthest camera distance used here, 1001, so the far plane never
        // hides a piece that a test expects to see.
        camera.Far = 5000f;
        return camera;
    }

    /// <summary>
    /// One triangle is enough: its corners span the full unit cube, so its bounds are those of a
    /// cube.
    /// </summary>
    private static Mesh Cube() => new()
    {
        Positions = [new(-0.5f), new(0.5f, 0.5f, 0.5f), new(0.5f, -0.5f, 0.5f)],
        Normals = [Vectors.Up, Vectors.Up, Vectors.Up],
        Parts = [[0, 1, 2]],
    };

    private Entity Piece(Mesh mesh, int layer)
    {
        var piece = _world.Create();
        _world.Set(piece, new EntityTransform(Vector3.Zero, Quaternion.Identity));
        _world.Set(piece, new RenderMesh(mesh, 0, Material.Standard, layer));
        return piece;
    }

    private sealed class Painted : Component, IConvertsToEntity
    {
        /// <summary>
        /// Called during the conversion for the object that owns the component; marks the first
        /// entity made from it.
        /// </summary>
        public void OnConverted(EntityConversion conversion) =>
            conversion.World.Set(conversion.EntitiesOf(Owner)[0], new FrozenScenery(1));
    }
}
