/*
 * Tests scenery helpers against a running game host: freezing converted entities, tinting a
 * renderer and casting a touch ray onto the terrain. The host is created by the field initializer,
 * before the constructor body registers the config reader, and is disposed after each test.
 * Objects are built in code, so the expected colours and positions follow from the values set in
 * the test.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Entities;
using Korvex.Engine.Graphics;
using Korvex.Engine.Physics;
using Korvex.Utilities;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Global.Configs;
using Korvex.Vantor.System.Entities;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.Materials;

namespace Korvex.Vantor.Tests.Utilities;

public sealed class SceneryHelperTests : IDisposable
{
    private readonly TestHost _test = TestHost.OfGame();

    public SceneryHelperTests()
    {
        // The cache is static and can still hold a reader from an earlier test, while this
        // constructor runs again for each one.
        if (!DataReaders.Cache.Contains<IConfigDataReader>()) DataReaders.Cache.Add<IConfigDataReader>(new ConfigDataReader());
    }

    public void Dispose() => _test.Dispose();

    [Fact]
    public void All_entities_converted_from_a_tagged_object_are_scheduled_to_freeze()
    {
        var house = new SceneObject("House");
        var porch = new SceneObject("Porch");
        porch.SetParent(house);
        new SceneObject("Lamp").SetParent(porch);
        // The tag sits on the middle object, so it should cover the porch and the lamp below it,
        // but not the house above.
        porch.AddComponent<AddFrozenTagOnConvert>().UseBuildableAreaGuid();
        var world = EntityWorld.Default;

        var entity = EntityConversion.Convert(house, world);

        var members = world.Get<LinkedGroup>(entity).Members;
        // The first member is the house, the root of the conversion, which stays untagged.
        Assert.Equal([false, true, true], members.ToArray().Select(world.Has<ScheduledToFreeze>));
        Assert.NotEqual(default, world.Get<ScheduledToFreeze>(members[1]));
    }

    [Fact]
    public void Only_the_given_renderer_is_tinted()
    {
        var marked = new SceneObject("Marked").AddComponent<MeshRenderer>();
        var values = new PropertyBlock();
        values.SetFloat("_Own", 3);
        // A value set beforehand shows whether tinting keeps the renderer's existing properties or
        // replaces the whole block.
        marked.SetBlock(values);

        MaterialUtils.SetStructureInvalidOverlayColor(marked, true, CollisionReason.CollideWithNewRoad);
        marked.GetBlock(values);
        Assert.Equal(MaterialUtils.StructuresGlobalConfig.PlacementInvalidOverrideExistingStructure, values.GetColor("_ColorOverlay"));
        Assert.Equal(3, values.GetFloat("_Own"));

        // When the overlay is switched off the reason is not evaluated, so even an undefined value
        // passes here, while looking up its colour below throws.
        MaterialUtils.SetStructureInvalidOverlayColor(marked, false, (CollisionReason)99);
        marked.GetBlock(values);
        Assert.Equal(Color.Clear, values.GetColor("_ColorOverlay"));
        Assert.Throws<NotSupportedException>(() => MaterialUtils.GetInvalidColor((CollisionReason)99));
    }

    [Fact]
    public void A_touch_raycast_hits_the_terrain_behind_other_colliders()
    {
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Transform.Position = new Vector3(0, 500, 0);
        // A pitch of 90 degrees points the camera straight down, so the ray through the screen
        // centre runs along x = 0 and z = 0.
        camera.Transform.Rotation = Rotations.Euler(90, 0, 0);
        Box("Ground", 400, Layers.Terrain);
        // This box lies between the camera and the ground but on another layer, so the ray has to
        // pass through it.
        Box("Cloud", 450, Layers.Default);
        var middle = _test.Host.Services.Device.ScreenSize / 2;

        Assert.True(TouchUtils.RayCastScreenToGroundPosition(middle, camera, out var place));
        // The ground box is centred at 400 with an edge length of 2, so its top is at 401.
        Assert.True(place.NearlyEquals(new Vector3(0, 401, 0)));
        camera.Transform.Rotation = Rotations.Euler(-90, 0, 0);
        // Looking up, the ray misses the terrain, and the position is reset to zero instead of
        // keeping the earlier hit.
        Assert.False(TouchUtils.RayCastScreenToGroundPosition(middle, camera, out place));
        Assert.Equal(Vector3.Zero, place);

        static void Box(string name, float height, int layer)
        {
            var box = new SceneObject(name) { Layer = layer };
            box.Transform.Position = new Vector3(0, height, 0);
            box.AddComponent<BoxCollider>().Size = new Vector3(2);
        }
    }
}
