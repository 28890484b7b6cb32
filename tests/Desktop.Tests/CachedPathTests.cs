/*
 * Renders small worlds in a window, frame by frame, and reads pixels back to check what the cached
 * render path shows after edits, camera moves, moving objects, resizes and screenshots. A test in
 * the window hands its body to `window.Run`; it usually calls `BuildScene`, refines the image,
 * reads reference pixels, makes a change, steps on and compares. Where a test sets the quality, it
 * does so before building the scene. Reference pixels must be read before the next step or draw,
 * which may replace them. The tests of `RenderPathSelector` need no window: they report costs in
 * milliseconds and look at the level and path it chooses.
 */
using System.Numerics;
using Korvex.Engine.Desktop.Rendering;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Engine.Desktop.Tests;

/// <summary>The cached render path must show every change at once, and end up with the pixels of the direct path.</summary>
public sealed class CachedPathTests(WindowFixture window)
{
    /// <summary>
    /// The three colours are chosen for `IsRed`: red passes by a wide margin, while blue has too
    /// little red and pale has three equal channels.
    /// </summary>
    private static readonly Color _red = new(0.9f, 0.15f, 0.1f);
    private static readonly Color _blue = new(0.1f, 0.2f, 0.9f);
    private static readonly Color _pale = new(0.7f, 0.7f, 0.7f);

    /// <summary>
    /// Compares with a direct drawing only at the end, so that the cache has to survive a camera
    /// move, a moved house and a new box on the way.
    /// </summary>
    [Theory]
    [InlineData(Quality.VeryLow)]
    [InlineData(Quality.Mid)]
    [InlineData(Quality.High)]
    public void The_refined_image_is_the_full_look_also_after_edits_and_a_camera_move(int quality) => window.Run(test =>
    {
        Quality.Set(quality);
        var camera = BuildScene(test);
        var house = WindowTest.Box(new Vector3(-8, 0, 0), _red);
        test.Refine();
        camera.Transform.Position += new Vector3(1, 0, 0);
        test.Step();
        // Makes sure that the move really brought back the draft; otherwise the next `Refine`
        // would have nothing to redo.
        Assert.False(test.Window.Painter.ShowsFullLook);
        test.Refine();

        // The two edits reach the renderer in different frames, so the second one arrives before
        // the test has asked for the first to be refined.
        house.Transform.Position = new Vector3(6, 0, 2);
        test.Step();
        WindowTest.Box(new Vector3(0, 0, -4), _blue);
        test.Refine();
        AssertHasFullLook(test);
    });

    /// <summary>One patch of ground for each kind of surface, a shadow, the backdrop, and objects that are not lit like surfaces.</summary>
    [Fact]
    public void The_image_keeps_its_colours_when_the_camera_stops() => window.Run(test =>
    {
        const int Kinds = 17, Columns = 6;
        var camera = BuildScene(test);
        camera.ClearMode = ClearMode.Sky;
        var patches = new MeshBuffer();
        // Kind 8 lands in column 2 of row 1, at x = 2 * 3 - 8 = -2 and z = 1 * 4 - 6 = -2. Patches
        // reach one unit to each side, which leaves gaps between them, and they lie 0.1 above the
        // ground so as not to coincide with it.
        var places = Enumerable.Range(0, Kinds).Select(static kind => new Vector3(kind % Columns * 3 - 8, 0.1f, kind / Columns * 4 - 6)).ToArray();
        for (var kind = 0; kind < Kinds; kind++)
        {
            foreach (var (x, z) in ((float, float)[])[(-1, -1), (-1, 1), (1, 1), (1, -1)])
                patches.Add(places[kind] + new Vector3(x, 0, z), Vector3.UnitY, _blue, kind, new Vector2(0.3f, 2));
            // Each patch adds four vertices, so the patch of kind 2 owns numbers 8 to 11. This
            // holds only while the loop above adds exactly four corners.
            patches.AddQuad(kind * 4, kind * 4 + 1, kind * 4 + 2, kind * 4 + 3);
        }

        new SceneObject("Patches").AddComponent<MeshRenderer>().Mesh = patches.ToMesh("Patches");
        WindowTest.Box(new Vector3(-14, 0, 0), _red);
        WindowTest.Box(new Vector3(14, 0, 0), _red).IsMoving = true;
        WindowTest.Box(new Vector3(14, 0, 6), _red, new Material(StandardShaders.Town) { Queue = DrawQueue.Transparent });
        // The centres of the patches, then the shadow of the static box, then a point in the
        // static, the moving and the transparent box. The last point lies at z = 60, beyond the
        // ground's edge at 40, and therefore shows the backdrop.
        Vector3[] seen = [.. places, ShadowOf(new Vector3(-14, 0, 0)), new(-14, 1, 0), new(14, 1, 0), new(14, 1, 6), new(0, 0, 60)];
        AssertKeepsColors(test, camera, seen);
    });

    /// <summary>Surfaces are lit only within the bounds of the world.</summary>
    [Fact]
    public void A_small_world_keeps_its_colours_when_the_camera_stops() => window.Run(test =>
    {
        // Sets up its own camera instead of calling `BuildScene`, whose ground of 80 by 80 units
        // would make the world large.
        test.Window.Painter.Path = RenderPath.Cached;
        var camera = WindowTest.Camera(new Vector3(0, 16, -18), 40);
        camera.ClearMode = ClearMode.Sky;
        WindowTest.Box(new Vector3(-2, 0, 0), _red);
        WindowTest.Box(new Vector3(6, 0, 3), _blue).CastsShadow = false;
        WindowTest.Box(new Vector3(-7, 0, -2), _pale).IsMoving = true;

        // The first three points lie in the boxes. No object stands at the last two, which look
        // past the small world.
        AssertKeepsColors(test, camera, new(-2, 1, 0), new(6, 1, 3), new(-7, 1, -2), new(0, 0, 7), new(20, 0, 20));
    });

    [Fact]
    public void A_progressive_texture_reaches_the_full_look_after_its_camera_has_stopped() => window.Run(test =>
    {
        Quality.Set(Quality.High);
        var camera = BuildScene(test);
        WindowTest.Box(new Vector3(-8, 0, 0), _red);
        var size = camera.TargetSize;
        var texture = camera.Target = new RenderTexture((int)size.X, (int)size.Y) { IsProgressive = true };

        // The camera runs only in a frame that is not drawn, as when the host catches up.
        test.StepUndrawn();
        // With the camera off, no later frame asks for this texture again, so the renderer has to
        // go on refining it by itself.
        camera.Enabled = false;
        test.Step();
        Assert.False(test.Window.Painter.ShowsFullLook);
        while (!test.Window.Painter.ShowsFullLook) test.Step();

        // Read before `Render`, which draws the reference into the same texture.
        var refined = test.Window.Painter.ReadPixels(texture);
        camera.Render();
        AssertSimilar(refined, test.Window.Painter.ReadPixels(texture));
    });

    /// <summary>
    /// The number of covered frames varies because the texture may be at a different stage of its
    /// work when the screen opens. Whatever the stage, one step afterwards must be enough.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(20)]
    public void A_progressive_texture_shows_the_world_as_soon_as_the_loading_screen_opens(int framesBehindScreen) => window.Run(test =>
    {
        var camera = BuildScene(test);
        var house = WindowTest.Box(new Vector3(-8, 0, 0), _red);
        var size = camera.TargetSize;
        var texture = camera.Target = new RenderTexture((int)size.X, (int)size.Y) { IsOpaque = true, IsProgressive = true };

        // It fills the window behind the loading screen, and must not take itself for one.
        AddGraphic<RawImage>(4000).Texture = texture;
        // Added after the raw image and just as large, far beyond the window, so it hides the
        // texture completely.
        var screen = AddImage(4000);
        for (var i = 0; i < framesBehindScreen; i++) test.Step();

        screen.Enabled = false;
        test.Step();

        // Samples the texture itself and not the window, hence its own width as the row length.
        var at = camera.WorldToScreen(house.Bounds.Center);
        Assert.True(IsRed(WindowTest.Pixel(test.Window.Painter.ReadPixels(texture), texture.Width, new Vector2(at.X, at.Y))));
    });

    [Fact]
    public void A_progressive_texture_that_covers_the_window_is_drawn_anew_in_another_size() => window.Run(test =>
    {
        Quality.Set(Quality.High);
        var camera = BuildScene(test);
        WindowTest.Box(new Vector3(-8, 0, 0), _red);
        AddImage(4000);
        // The second pass replaces a finished texture by a narrower one. The stored result for
        // 1600 pixels must not count for 640, or the new texture would never be filled.
        foreach (var width in (int[])[1600, 640])
        {
            camera.Target = new RenderTexture(width, 800) { IsProgressive = true };
            test.Step();
            while (!test.Window.Painter.ShowsFullLook) test.Step();
        }

        // `Target` is still the texture of the last pass, so the comparison is made at 640 by 800.
        var refined = test.Window.Painter.ReadPixels(camera.Target!);
        camera.Render();
        AssertSimilar(refined, test.Window.Painter.ReadPixels(camera.Target!));
    });

    /// <summary>
    /// Each edit goes another way: enabling a renderer, setting a property block, changing a
    /// material and writing into a mesh. All must turn the house red within one step.
    /// </summary>
    [Theory]
    [InlineData("add")]
    [InlineData("tint")]
    [InlineData("material")]
    [InlineData("mesh")]
    public void An_edit_shows_in_the_next_frame_and_leaves_the_rest_of_the_image_alone(string edit) => window.Run(test =>
    {
        Quality.Set(Quality.Mid);
        var camera = BuildScene(test);
        var neighbour = WindowTest.Box(new Vector3(-14, 0, 0), _blue);
        // The house gets a material created for it alone, so that the "material" case recolours
        // nothing else in the picture.
        var house = WindowTest.Box(new Vector3(8, 0, 0), _pale, new Material(StandardShaders.Town));
        house.Enabled = edit != "add";
        test.Refine();
        var before = test.Pixel(camera, neighbour.Bounds.Min);

        // Changes something only in the "add" case; in the others the house was part of the
        // refined image from the beginning.
        house.Enabled = true;
        if (edit == "tint")
        {
            var tint = new PropertyBlock();
            tint.SetColor("_ColorOverlay", _red);
            house.SetBlock(tint);
        }
        else if (edit == "material") house.Material!.Color = _red;
        else
        {
            // The "add" case comes here too, because the house starts pale and the final check
            // expects red. The colours are overwritten in place, so `MarkChanged` has to announce
            // them.
            Array.Fill(house.Mesh!.Colors, _red.ToVector());
            house.Mesh.MarkChanged();
        }

        test.Step();

        Assert.True(IsRed(test.Pixel(camera, house.Bounds.Center)));
        // Exact equality, without a tolerance: even a slight change of the distant neighbour would
        // mean that the edit touched more than its surroundings.
        Assert.Equal(before, test.Pixel(camera, neighbour.Bounds.Min));
    });

    [Fact]
    public void A_long_fence_leaves_no_shadow_behind_when_it_disappears_with_a_change_of_view() => window.Run(test =>
    {
        var camera = BuildScene(test);
        var shade = ShadowOf(Vector3.Zero);
        test.Refine();
        var sunlit = test.Pixel(camera, shade);
        var fence = WindowTest.Box(Vector3.Zero, _red);
        fence.Transform.LocalScale = new Vector3(1, 1, 38);
        test.Refine();
        // Guards the test itself: without a real drop in brightness here, the check at the end
        // would pass even if shadows were not drawn.
        Assert.True(test.Pixel(camera, shade).R < sunlit.R - 0.1f);

        // Both changes come before the same step, so the renderer has to forget the fence's shadow
        // and handle a new view at once.
        fence.Enabled = false;
        camera.Transform.Position += new Vector3(0.5f, 0, 0);
        test.Step();

        // The tolerance is needed because a draft from the moved camera is compared with a refined
        // pixel from the old position.
        Assert.Equal(sunlit.R, test.Pixel(camera, shade).R, 0.03f);
    });

    /// <summary>
    /// The counts place the edit at successive frames after the camera has come to rest, when the
    /// renderer may still be replacing the draft.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void An_edit_of_the_whole_window_shows_everywhere_also_while_the_camera_settles(int framesAtRest) => window.Run(test =>
    {
        var camera = BuildScene(test);
        var floor = WindowTest.Box(Vector3.Zero, _pale, new Material(StandardShaders.Town));
        // Flattened and widened, and seen steeply from above, the box fills the column of pixels
        // that is checked below.
        floor.Transform.LocalScale = new Vector3(40, 0.1f, 40);
        camera.Transform.Rotation = Rotations.Euler(70, 0, 0);
        test.Refine();
        camera.Transform.Position += new Vector3(1, 0, 0);
        test.Step();
        // Waits until the renderer draws again after the camera's last move, so that
        // `framesAtRest` counts from there.
        var calls = test.Window.Painter.DrawCalls;
        while (test.Window.Painter.DrawCalls == calls) test.Step();
        for (var i = 0; i < framesAtRest; i++) test.Step();

        floor.Material!.Color = _red;
        for (var i = 0; i < 8; i++) test.Step();

        // Every row, because the edit is drawn in bands.
        var pixels = test.Pixels();
        // Takes rows 10 to 169 at x = 160, the middle of a window 320 pixels wide. A band that
        // missed the edit would keep the green of the pale floor, 0.7 against 0.15 before
        // lighting, far outside the tolerance.
        var column = Enumerable.Range(10, 160).Select(y => WindowTest.Pixel(pixels, 320, new Vector2(160, y))).ToArray();
        Assert.All(column, color => Assert.Equal(column[0].G, color.G, 0.05f));
        Assert.True(IsRed(column[0]));
        test.Refine();
        AssertHasFullLook(test);
    });

    [Fact]
    public void A_moving_object_casts_a_shadow_is_occluded_by_static_ones_and_leaves_no_trace() => window.Run(test =>
    {
        Quality.Set(Quality.Mid);
        var camera = BuildScene(test);
        // Stands nearer to the camera than the place the car moves to later, and is scaled to
        // twice the height, so that it hides the car there.
        var wall = WindowTest.Box(new Vector3(8, 0, -3), _blue);
        wall.Transform.LocalScale = new Vector3(2, 2, 1);
        var car = WindowTest.Box(new Vector3(-8, 0, 0), _red);
        car.IsMoving = true;
        car.Enabled = false;
        var pane = AddImage(300);
        // The pane is translucent, so blending it twice over the same pixels would change them.
        // The comparison of all bytes at the end notices that.
        pane.Color = Color.White.WithAlpha(0.2f);
        pane.Rectangle.AnchoredPosition = new Vector2(-300, 0);
        test.Refine();
        var empty = test.Pixels();
        var sunlit = test.Pixel(camera, ShadowOf(new Vector3(-8, 0, 0)));

        car.Enabled = true;
        test.StepUntil(() => IsRed(test.Pixel(camera, car.Bounds.Center)));
        Assert.True(test.Pixel(camera, ShadowOf(car.Transform.Position)).R < sunlit.R - 0.1f);

        // Checks two things in one move: the old shadow must vanish to the exact sunlit value, and
        // the static wall must cover the car at its new place.
        car.Transform.Position = new Vector3(8, 0, 0);
        test.StepUntil(() => test.Pixel(camera, ShadowOf(new Vector3(-8, 0, 0))) == sunlit);
        Assert.False(IsRed(test.Pixel(camera, car.Bounds.Center)));
        Assert.True(test.Window.Painter.ShowsFullLook);

        car.Enabled = false;
        test.StepUntil(() => test.Pixels().SequenceEqual(empty));
    });

    [Fact]
    public void A_building_that_is_held_over_a_cliff_darkens_the_low_ground_at_once() => window.Run(test =>
    {
        const float Height = 9;
        var camera = BuildScene(test);
        // Follows the sun's ray from the box down to y = 0. If the direction had a y of 0.5, the
        // factor would be 9 / 0.5 = 18, and 9 - 0.5 * 18 = 0.
        var shade = new Vector3(0, Height, 0) - SkyController.DefaultToSun * (Height / SkyController.DefaultToSun.Y);
        test.Refine();
        var sunlit = test.Pixel(camera, shade);

        WindowTest.Box(new Vector3(0, Height, 0), _red).IsMoving = true;
        // The condition holds at once, so the shadow has to be there the first time it is checked.
        test.StepUntil(static () => true);

        Assert.True(test.Pixel(camera, shade).R < sunlit.R - 0.1f);
    });

    /// <summary>Static shadows on water are so faint that they would look like holes in that of a boat.</summary>
    [Fact]
    public void On_water_a_moving_shadow_has_no_hole_where_a_static_one_falls() => window.Run(test =>
    {
        const int Water = 3;
        var camera = BuildScene(test);
        var lake = new MeshBuffer();
        foreach (var (x, z) in ((int, int)[])[(-1, -1), (-1, 1), (1, 1), (1, -1)])
            lake.Add(new Vector3(x * 8, 0.1f, z * 8), Vector3.UnitY, _blue, Water, new Vector2(-4, 2));
        lake.AddQuad(0, 1, 2, 3);
        new SceneObject("Lake").AddComponent<MeshRenderer>().Mesh = lake.ToMesh("Lake");
        var jetty = WindowTest.Box(Vector3.Zero, _pale).Transform.Position;
        var boat = WindowTest.Box(jetty + new Vector3(-2.56f, 2.56f, -1.68f), _red);    // towards the sun
        boat.IsMoving = true;
        boat.Enabled = false;
        test.Refine();
        // The reference is taken inside the jetty's shadow and not in sunlight, because the boat's
        // shadow has to darken this very spot further.
        var inJettysShadow = test.Pixel(camera, ShadowOf(jetty));

        boat.Enabled = true;
        test.StepUntil(() => IsRed(test.Pixel(camera, boat.Bounds.Center)));

        // Compares green, since the blue of the lake contains hardly any red that a shadow could
        // take away.
        Assert.True(test.Pixel(camera, ShadowOf(jetty)).G < inJettysShadow.G - 0.03f);
    });

    [Fact]
    public void A_slow_object_is_redrawn_once_it_has_visibly_moved_and_leaves_no_trace() => window.Run(test =>
    {
        Quality.Set(Quality.Mid);
        var camera = BuildScene(test);
        var boat = WindowTest.Box(new Vector3(-8, 0, 0), _red);
        boat.IsMoving = true;
        boat.Enabled = false;
        test.Refine();
        var empty = test.Pixels();
        boat.Enabled = true;
        test.StepUntil(() => IsRed(test.Pixel(camera, boat.Bounds.Center)));
        // Needed because `Step` also reports frames drawn for leftover work, which would fail the
        // checks for undrawn frames below.
        WaitForStillness(test);

        // World units for one pixel along x at the boat's depth. If one unit covers 8 pixels, this
        // is 0.125, and `Move(0.3f)` shifts the boat by 0.0375 units.
        var pixel = 1 / (camera.WorldToScreen(Vector3.UnitX).X - camera.WorldToScreen(Vector3.Zero).X);
        // Ten moves add up to 0.3 pixels, too little to be worth a frame. The next 200 add 60
        // pixels; there some steps draw and others don't, so their results are ignored.
        for (var i = 0; i < 10; i++) Assert.False(Move(0.03f));
        for (var i = 0; i < 200; i++) Move(0.3f);
        // If the last move was not drawn in its own step, waits for the image to catch up before
        // the boat is looked for at its final position.
        if (!Move(1)) test.StepUntil(static () => true);
        Assert.True(IsRed(test.Pixel(camera, boat.Bounds.Center)));

        boat.Enabled = false;
        test.StepUntil(() => test.Pixels().SequenceEqual(empty));

        bool Move(float pixels)
        {
            boat.Transform.Position += new Vector3(pixels * pixel, 0, 0);
            return test.Step();
        }
    });

    [Fact]
    public void A_car_passes_a_resting_boat_and_leaves_it_as_it_was() => window.Run(test =>
    {
        Quality.Set(Quality.Mid);
        var camera = BuildScene(test);
        var boat = WindowTest.Box(Vector3.Zero, _blue);
        // At z = -1.5 the car is nearer to the camera than the boat, so it passes in front of it.
        var car = WindowTest.Box(new Vector3(-8, 0, -1.5f), _red);
        boat.IsMoving = car.IsMoving = true;
        car.Enabled = false;
        test.Refine();
        // The resting boat belongs to this reference. It counts as moving too, so removing the car
        // must restore the boat and its shadow, not just the static world.
        var alone = test.Pixels();

        car.Enabled = true;
        // Stops at 16 positions, from -8 to 7, and waits at each until the car is visible, so that
        // no position is skipped.
        while (car.Transform.Position.X < 8)
        {
            test.StepUntil(() => IsRed(test.Pixel(camera, car.Bounds.Center)));
            car.Transform.Position += new Vector3(1, 0, 0);
        }

        car.Enabled = false;
        test.StepUntil(() => test.Pixels().SequenceEqual(alone));
    });

    /// <summary>Their layer holds other data while the camera moves.</summary>
    [Fact]
    public void Moving_objects_only_cast_shadows_around_them() => window.Run(test =>
    {
        Quality.Set(Quality.Mid);
        var camera = BuildScene(test);
        // The boats stand on a curve, at z = 6 for x = -6 and 6 and about 0.67 for -2 and 2.
        var boats = new[] { -6f, -2, 2, 6 }.Select(static x => WindowTest.Box(new Vector3(x, 0, x * x / 6), _red)).ToArray();
        foreach (var boat in boats) boat.IsMoving = true;
        test.Refine();
        // Moves the camera and lets it rest again, so that the moving objects' layer has to be put
        // back to its use at rest.
        camera.Transform.Position += new Vector3(0.5f, 0, 0);
        test.Step();
        test.Refine();
        var shown = test.Pixels();
        foreach (var boat in boats) boat.Enabled = false;
        test.StepUntil(static () => true);
        var empty = test.Pixels();

        // Red boats and shadows have less green than the ground.
        var brightest = Enumerable.Range(0, shown.Length / 4).Max(pixel => shown[pixel * 4 + 1] - empty[pixel * 4 + 1]);
        // A pixel has four bytes, and the second is green. A pixel of 118 against 200 gives -82
        // and does not matter, but 210 against 200 gives 10 and fails. The upper limit of 2 leaves
        // room for rounding; the lower one of 0 requires some pixel that was not darkened.
        Assert.InRange(brightest, 0, 2);
    });

    [Fact]
    public void Without_a_moving_shadow_the_ground_beside_a_moving_object_stays_lit() => window.Run(test =>
    {
        var camera = BuildScene(test);
        var pole = WindowTest.Box(new Vector3(0, 0, 0), _red);
        pole.CastsShadow = false;
        pole.Transform.LocalScale = new Vector3(0.3f, 1, 10);
        // Turned by 0.8 radians, about 46 degrees, the thin pole leaves the corners of its
        // bounding box empty. The point that is read lies to the side of the pole, on bare ground.
        pole.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 0.8f);
        pole.Enabled = false;
        test.Refine();
        var ground = test.Pixel(camera, new Vector3(3, 0, -3));

        // Marked as moving before it is enabled, so that it does not enter the image as a static
        // object first.
        pole.IsMoving = true;
        pole.Enabled = true;
        test.StepUntil(() => IsRed(test.Pixel(camera, pole.Bounds.Center)));

        Assert.Equal(ground, test.Pixel(camera, new Vector3(3, 0, -3)));
    });

    [Fact]
    public void A_frame_of_a_moving_car_or_camera_allocates_nothing() => window.Run(test =>
    {
        var camera = BuildScene(test);
        var car = WindowTest.Box(new Vector3(-8, 0, 0), _red);
        car.IsMoving = true;
        test.Refine();

        // Both tests run on the same scene, first with only the car moving and then with only the
        // camera.
        Assert.Equal(0, LeastAllocatedBytes(car.Transform));
        Assert.Equal(0, LeastAllocatedBytes(camera.Transform));

        // The least of several frames, because one may compile a shader or enlarge a list.
        long LeastAllocatedBytes(Transform moving)
        {
            var (frames, least, before) = (0, long.MaxValue, 0L);
            Move();
            test.StepUntil(() =>
            {
                // Runs after a step, so the difference covers that frame. `Move` then shifts the
                // object for the next one and sets a new starting count, and the twentieth call
                // ends the loop.
                least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
                Move();
                return ++frames == 20;
            });
            return least;

            void Move()
            {
                moving.Position += new Vector3(0.2f, 0, 0);
                // Read after the position is set, so that the cost of the move itself is not
                // counted. The counter covers the current thread alone.
                before = GC.GetAllocatedBytesForCurrentThread();
            }
        }
    });

    /// <summary>The display server ends programs that present pixels outside their window.</summary>
    [Fact]
    public void The_window_can_shrink_while_a_car_drives_at_its_edge() => window.Run(test =>
    {
        BuildScene(test);
        var car = WindowTest.Box(new Vector3(14, 0, 0), _red);
        car.IsMoving = true;
        test.Refine();
        // Drives before each resize, and the resize follows directly on the last drawn frame.
        // There is no assertion: the test passes if the program lives on and both sizes are
        // reached.
        foreach (var size in (Vector2[])[new(200, 120), new(320, 180)])
        {
            Drive();
            test.Window.Resize((int)size.X, (int)size.Y);
            // The new size is not taken as effective when `Resize` returns; the loop goes on once
            // the device reports it.
            test.StepUntil(() => test.Window.Device.ScreenSize == size);
        }

        Drive();

        void Drive()
        {
            for (var i = 0; i < 8; i++)
            {
                car.Transform.Position += new Vector3(0, 0, 0.2f);
                test.StepUntil(static () => true);
            }
        }
    });

    [Fact]
    public void The_window_can_shrink_and_grow_again_within_a_frame() => window.Run(test =>
    {
        BuildScene(test);
        var car = WindowTest.Box(new Vector3(0, 0, 10), _red);
        car.IsMoving = true;
        test.Refine();
        // The two steps stay registered after the test's frame, so this flag is what turns them
        // off before the final size is awaited.
        var resizes = true;
        // The window shrinks when the cameras' step runs and grows back at the end of the frame,
        // so the size changes while the frame is being made.
        EngineHost.Current.AddStep(FrameStep.Cameras, () => Resize(200, 120));
        EngineHost.Current.AddStep(FrameStep.End, () => Resize(320, 180));

        car.Transform.Position += new Vector3(0, 0, 0.2f);
        test.StepUntil(static () => true);

        resizes = false;
        test.StepUntil(() => test.Window.Device.ScreenSize == new Vector2(320, 180));

        void Resize(int width, int height)
        {
            if (resizes) test.Window.Resize(width, height);
        }
    });

    [Fact]
    public void A_screenshot_has_the_full_look_and_leaves_no_moving_shadow_in_the_cache() => window.Run(test =>
    {
        Quality.Set(Quality.High);
        var camera = BuildScene(test);
        var car = WindowTest.Box(new Vector3(-8, 0, 0), _red);
        car.IsMoving = true;
        var photographer = WindowTest.Camera(camera.Transform.Position, 40);
        // Disabled, so that it draws only when `Render` is called. It shares the main camera's
        // position and the window's size of 320 by 180, which lets the two images be compared byte
        // by byte.
        photographer.Enabled = false;
        photographer.Target = new RenderTexture(320, 180);
        // Two steps and no `Refine`: the screenshot is taken while the main image has had little
        // time to settle, and must have the full look all the same.
        test.Step();
        test.Step();

        photographer.Render();
        var screenshot = EngineHost.Current.Graphics.ReadPixels(photographer.Target);
        // The screenshot was taken with the car in it. If its shadow had been stored as a static
        // one, the ground would still be dark here after refining.
        car.Enabled = false;
        test.Refine();
        var ground = test.Pixel(camera, ShadowOf(car.Transform.Position));

        test.Draw();
        Assert.Equal(test.Pixel(camera, ShadowOf(car.Transform.Position)).R, ground.R, 0.02f);
        // The car has not moved since the screenshot, so drawing it again must give the same
        // bytes.
        car.Enabled = true;
        test.Draw();
        Assert.Equal(test.Pixels(), screenshot);
    });

    [Fact]
    public void Switching_bloom_refines_the_image_again_without_showing_a_draft() => window.Run(test =>
    {
        Quality.Set(Quality.Mid);
        BuildScene(test);
        WindowTest.Box(new Vector3(-8, 0, 0), _red);
        var profile = new VolumeProfile();
        new SceneObject("Volume").AddComponent<PostVolume>().Profile = profile;
        test.Refine();
        var before = test.Pixels();

        ((List<VolumeEffect>)profile.Components).Add(new VolumeEffect { Name = "Bloom" });
        // The list was changed in place and `Profile` was not assigned again, so the renderer has
        // to notice the effect from the contents.
        test.Step();

        // The two checks belong together: the renderer knows that its image is out of date, yet
        // keeps showing the old one until the new one is ready.
        Assert.False(test.Window.Painter.ShowsFullLook);
        Assert.Equal(before, test.Pixels());
        test.Refine();
        AssertHasFullLook(test);
    });

    [Fact]
    public void An_edit_after_a_screenshot_has_freed_the_targets_reaches_the_full_look() => window.Run(test =>
    {
        Quality.Set(Quality.High);
        var camera = BuildScene(test);
        var photographer = WindowTest.Camera(camera.Transform.Position, 40);
        photographer.Enabled = false;
        photographer.Target = new RenderTexture(320, 180);
        WindowTest.Box(new Vector3(-8, 0, 0), _red);
        test.Refine();

        photographer.Render();
        // The camera stays where it was, so the new box is the only change that makes the renderer
        // draw after the screenshot.
        WindowTest.Box(new Vector3(0, 0, -4), _blue);
        test.Refine();
        AssertHasFullLook(test);
    });

    [Fact]
    public void At_the_low_levels_a_car_leaves_no_shadow_behind() => window.Run(test =>
    {
        var camera = BuildScene(test);
        // Has to follow `BuildScene`, which selects the cached path.
        test.Window.Painter.Path = RenderPath.Direct;
        test.Draw();
        var sunlit = test.Pixel(camera, ShadowOf(new Vector3(-8, 0, 0)));
        var car = WindowTest.Box(new Vector3(-8, 0, 0), _red);

        // The car is not marked as moving, so this covers a plain object whose position changes by
        // 0.6 in each of 30 frames. It is last drawn at x = -8 + 29 * 0.6 = 9.4, far from the
        // point that is checked.
        for (var i = 0; i < 30; i++)
        {
            test.Draw();
            car.Transform.Position += new Vector3(0.6f, 0, 0);
        }

        Assert.Equal(sunlit, test.Pixel(camera, ShadowOf(new Vector3(-8, 0, 0))));
    });

    [Fact]
    public void An_unchanged_world_costs_no_draw_call_and_a_changed_UI_is_still_shown() => window.Run(test =>
    {
        BuildScene(test);
        var card = AddImage(600);
        test.Refine();
        WaitForStillness(test);
        var calls = test.Window.Painter.DrawCalls;
        // Counts the steps that drew something. Fewer than 20 means that at least one frame was
        // skipped.
        var drawn = Enumerable.Range(0, 20).Count(_ => test.Step());

        card.Color = _red;

        Assert.True(test.Step());
        Assert.True(IsRed(test.Pixel(new Vector2(160, 90))));
        Assert.True(drawn < 20);
        // Covers the idle frames and the one with the red card: the card was shown over the stored
        // image of the world without raising the count.
        Assert.Equal(calls, test.Window.Painter.DrawCalls);
    });

    [Theory]
    [InlineData(RenderPath.Direct)]
    [InlineData(RenderPath.Cached)]
    public void The_world_is_not_drawn_behind_an_opaque_screen(RenderPath path) => window.Run(test =>
    {
        BuildScene(test);
        // Overrides the path that `BuildScene` has just set; the other way round, both cases would
        // test the cached one.
        test.Window.Painter.Path = path;
        var screen = AddImage(4000);
        var calls = test.Window.Painter.DrawCalls;

        test.Step();
        Assert.Equal(calls, test.Window.Painter.DrawCalls);

        // Slight transparency is enough to make the world visible, so it must be drawn in the very
        // next step.
        screen.Color = screen.Color.WithAlpha(0.9f);
        test.Step();
        Assert.True(test.Window.Painter.DrawCalls > calls);
    });

    [Fact]
    public void The_path_follows_the_measured_cost_of_a_full_frame()
    {
        var selector = new RenderPathSelector();
        Assert.False(selector.ReportRefinement(900, Quality.Low));
        Assert.False(selector.IsDirect);
        // True asks for another measurement, which the next line delivers; 6 ms then leads to
        // direct frames.
        Assert.True(selector.ReportRefinement(80, Quality.High));
        selector.ReportRefinement(6, Quality.High);
        Assert.True(selector.IsDirect);

        // No more than two slow frames follow each other here, so they count as hitches and the
        // direct path stays. Three in a row, as in the loop below, end it.
        foreach (var hitchThenFast in (double[])[200, 8, 200, 200, 8]) selector.ReportDirectFrame(hitchThenFast, Quality.High);
        Assert.True(selector.IsDirect);

        for (var change = 0; change < 20; change++)
        {
            for (var i = 0; i < 3; i++) selector.ReportDirectFrame(70, Quality.High);
            Assert.False(selector.IsDirect);
            // One cheap refinement brings the direct path back, in the twentieth round as in the
            // first.
            selector.ReportRefinement(6, Quality.High);
        }

        selector.ReportDirectFrame(30, Quality.High);
        Assert.Equal(Quality.High, selector.Level);
    }

    [Theory]
    [InlineData(15, Quality.High, Quality.High)]
    [InlineData(40, Quality.High, Quality.Mid)]
    [InlineData(90, Quality.High, null)] // the cached path looks better than a level that would be fast enough
    [InlineData(90, Quality.Low, Quality.Low)]
    [InlineData(2000, Quality.Low, null)]
    public void A_card_that_is_too_slow_for_the_highest_level_gets_the_next_one(double milliseconds, int gameLevel, int? directLevel)
    {
        var selector = new RenderPathSelector();
        while (selector.ReportRefinement(milliseconds, gameLevel)) Assert.False(selector.IsDirect);

        // The level in effect is the lower of the selector's and the game's. Null stands for the
        // cached path.
        Assert.Equal(directLevel, selector.IsDirect ? Math.Min(selector.Level, gameLevel) : null);
    }

    [Fact]
    public void The_level_of_direct_frames_follows_their_cost_without_changing_back_and_forth()
    {
        var selector = new RenderPathSelector();
        selector.ReportRefinement(15, Quality.High);
        var changes = 0;
        for (var frame = 0; frame < 1000; frame++)
        {
            // A town that is slow at the highest level alone, and looks fast enough for it from the next one.
            var before = selector.Level;
            // The cost depends on the level chosen so far, so each answer of the selector shapes
            // its next input, as in a real game.
            selector.ReportDirectFrame(before == Quality.High ? 45 : 8, Quality.High);
            Assert.True(selector.IsDirect);
            if (selector.Level != before) changes++;
        }

        // At least three changes show that the highest level is tried again after it was given up;
        // at most nine in 1000 frames show that this stays rare.
        Assert.InRange(changes, 3, 9);
    }

    /// <summary>
    /// Selects the cached path, lays a pale square from -40 to 40 on both axes and returns a camera
    /// above and in front of it. The quality is left as it is.
    /// </summary>
    private static Camera BuildScene(WindowTest test)
    {
        test.Window.Painter.Path = RenderPath.Cached;
        var ground = new MeshBuffer();
        foreach (var (x, z) in ((int, int)[])[(-1, -1), (-1, 1), (1, 1), (1, -1)]) ground.Add(new Vector3(x, 0, z) * 40, Vector3.UnitY, _pale, 0);
        ground.AddQuad(0, 1, 2, 3);
        new SceneObject("Ground").AddComponent<MeshRenderer>().Mesh = ground.ToMesh("Ground");
        return WindowTest.Camera(new Vector3(0, 16, -18), 40);
    }

    /// <summary>
    /// Reads the places once in the frame of a camera move and once at rest, through the same
    /// camera position, so that any difference comes from the way the image is made. The places
    /// must be visible from there.
    /// </summary>
    private static void AssertKeepsColors(WindowTest test, Camera camera, params Vector3[] seen)
    {
        test.Refine();

        camera.Transform.Position += new Vector3(0.5f, 0, 0);
        test.Step();
        var moving = Array.ConvertAll(seen, place => test.Pixel(camera, place));
        test.StepUntil(static () => true); // the draft at rest, which no longer lights surfaces in a pass of its own

        for (var i = 0; i < seen.Length; i++)
        {
            // Takes the largest difference of red, green and blue and leaves out alpha. The limit
            // of 0.03 is about 7 of 255 steps.
            var difference = Vector4.Abs(moving[i].ToVector() - test.Pixel(camera, seen[i]).ToVector());
            Assert.True(Math.Max(difference.X, Math.Max(difference.Y, difference.Z)) < 0.03f, $"place {i} changes by {difference}");
        }
    }

    /// <summary>After refining, a few frames still compile the shaders for the first camera move.</summary>
    private static void WaitForStillness(WindowTest test)
    {
        // Ends after 40 undrawn steps in a row. A drawn step sets the count to 0 and the loop
        // raises it to 1, so 39 more are needed from there.
        for (var still = 0; still < 40; still++)
            if (test.Step()) still = 0;
    }

    private static void AssertHasFullLook(WindowTest test)
    {
        // Must be read first, because `Draw` replaces the image with the reference.
        var cached = test.Pixels();
        test.Draw();
        AssertSimilar(cached, test.Pixels());
    }

    /// <summary>
    /// Allows 6 of 255 steps in the worst byte, not on average, so a single wrong pixel fails.
    /// `Zip` stops at the shorter array, so both images need the same size.
    /// </summary>
    private static void AssertSimilar(byte[] a, byte[] b) => Assert.InRange(a.Zip(b, static (x, y) => Math.Abs(x - y)).Max(), 0, 6);

    private static Image AddImage(float size) => AddGraphic<Image>(size);

    /// <summary>
    /// Each call creates an overlay canvas of its own with one square graphic in it. At a size of
    /// 4000 it covers the whole window, at 300 or 600 it serves as a pane or card.
    /// </summary>
    private static T AddGraphic<T>(float size)
        where T : Graphic, new()
    {
        var screen = new SceneObject("Screen", new RectTransform());
        screen.AddComponent<Canvas>().RenderKind = CanvasKind.Overlay;
        var image = new SceneObject("Image", new RectTransform { SizeDelta = new Vector2(size) });
        image.SetParent(screen, keepWorldPlacement: false);
        return image.AddComponent<T>();
    }

    /// <summary>A point of the ground in the shadow of a box, which the camera can see.</summary>
    private static Vector3 ShadowOf(Vector3 box) => box + new Vector3(2.2f, 0, 0.9f);

    /// <summary>
    /// The floor of 0.4 rejects dark pixels, and the ratios reject grey ones: pale would need a red
    /// above 0.7 * 1.5 = 1.05.
    /// </summary>
    private static bool IsRed(Color color) => color.R > 0.4f && color.R > color.G * 1.5f && color.R > color.B * 1.5f;
}
