/*
 * Plugs its own mesh effect, graphic and component into a UiScene to check that the engine calls
 * them at the right time. Lift changes the vertices of a mesh, Triangle narrows the area that can
 * be hit, and MaterialSwitch turns an animated field into a material. The tests run frames in
 * between, because changes show in the meshes and the geometry only after that.
 */
using System.Numerics;
using Korvex.Engine.Animation;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Engine.Tests.Ui;

/// <summary>Tests the extension points of Graphic, with small fakes for the game's own graphics.</summary>
public sealed class GraphicTests
{
    [Fact]
    public void An_effect_modifies_the_mesh_only_while_enabled()
    {
        using var scene = new UiScene();
        var image = scene.Add<Image>(100, 20);
        var effect = image.Owner.AddComponent<Lift>();
        scene.Run();
        Assert.Equal(5, image.Mesh.Vertices[0].Position.Z);

        // Switching the effect off has to rebuild the mesh, otherwise the changed vertices would
        // stay at 5.
        effect.Enabled = false;
        scene.Run();
        Assert.Equal(0, image.Mesh.Vertices[0].Position.Z);
    }

    [Fact]
    public void A_graphic_may_decide_where_it_is_hit()
    {
        using var scene = new UiScene();
        scene.Root.AddComponent<GraphicRaycaster>();
        scene.Add<Triangle>(200, 200);
        scene.Run();

        // Relative to the centre at (960, 540) this is (-40, -40), with a sum below 0. The second
        // point is (40, 60): inside the rectangle too, but in the upper right half.
        Assert.Equal("Triangle", EventSystem.Current.TargetAt(new Vector2(920, 500))?.Name);
        Assert.Null(EventSystem.Current.TargetAt(new Vector2(1000, 600)));
    }

    [Fact]
    public void A_clip_animates_an_authored_field_that_switches_the_graphics_material()
    {
        using var scene = new UiScene();
        var image = scene.Add<Image>(100, 100);
        var switcher = image.Owner.AddComponent<MaterialSwitch>();
        var animator = image.Owner.AddComponent<Animator>();
        // A single key that sets _current to 0 from the start of the clip. The state Off has no
        // clip, so the field keeps its -1 there.
        var lit = new AnimationClip("lit", 0, false, [new ClipCurve("MaterialSwitch._current", new Curve(new CurveKey(0, 0)))], []);
        animator.Controller = new AnimatorController("Glow", [new AnimatorParameter("Lit", AnimatorParameterKind.Bool)],
        [
            new AnimatorLayer("Base", "Off", [new AnimatorState("Off"), new AnimatorState("On", lit)],
                [new AnimatorTransition("Off", "On", [new AnimatorCondition("Lit", AnimatorTest.Is)], 0)]),
        ]);
        scene.Run();
        Assert.Null(image.Material);

        animator.SetBool("Lit", true);
        scene.Run();
        Assert.Same(switcher.Glow, image.Material);
        // The material must also reach the batch that is drawn, not just the property.
        Assert.Same(switcher.Glow, Assert.Single(scene.Canvas.Geometry.Batches).Material);
    }

    private sealed class Lift : MeshEffect
    {
        public override void ModifyMesh(UiMesh mesh)
        {
            // Iterating by reference writes the changed vertex back into the mesh and not into a
            // copy.
            foreach (ref var vertex in mesh.Vertices) vertex = vertex with { Position = vertex.Position with { Z = 5 } };
        }
    }

    /// <summary>Only its lower left half can be hit.</summary>
    private sealed class Triangle : Graphic
    {
        public override bool IsRaycastLocationValid(Vector2 screenPoint, Camera? camera) =>
            Rectangle.ScreenPointToLocal(screenPoint, camera, out var local) && local.X + local.Y < 0;
    }

    private sealed class MaterialSwitch : Component
    {
        /// <summary>
        /// The clip finds this field by the text "MaterialSwitch._current", so renaming the class
        /// or the field breaks the animation.
        /// </summary>
        [Authored] private int _current = -1;

        public Material Glow { get; } = new(new Shader("Glow", ""));

        /// <summary>
        /// Animated values are written straight to the field, so this callback has to pass the
        /// change on: 0 selects Glow, and any other number clears the material.
        /// </summary>
        protected internal override void OnValuesAnimated() => GetComponent<Graphic>()!.Material = _current == 0 ? Glow : null;
    }
}
