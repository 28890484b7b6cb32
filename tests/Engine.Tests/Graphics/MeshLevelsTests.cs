/*
 * Checks that simplified levels of the building models still look like the originals. Each model
 * is drawn in software, once in full and once simplified, at the pixel size at which the level
 * comes into use. Both images are blurred and compared pixel by pixel, and the share of changed
 * pixels must stay below a limit. Draw, Shrink and Blur use square images stored row by row, with
 * the lawn colour as background.
 */
using System.Collections.Concurrent;
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Tests.Graphics;

public sealed class MeshLevelsTests
{
    /// <summary>Levels are drawn from where their tolerance covers this many pixels.</summary>
    private const float PixelsOfTolerance = 2.5f;

    /// <summary>The original is drawn with this many samples in each direction of a pixel, as its edges are smoothed in the full look.</summary>
    private const int Samples = 2;

    /// <summary>
    /// The largest difference in a single colour channel that still passes as equal.
    /// </summary>
    private const float VisibleDifference = 0.16f;

    /// <summary>
    /// Given in the space of the model, because Draw shades with normals that are not turned by the
    /// view.
    /// </summary>
    private static readonly Vector3 _toSun = Vector3.Normalize(new Vector3(-0.5f, 0.7f, 0.5f));
    private static readonly Vector3 _lawn = new(0.45f, 0.62f, 0.25f);

    /// <summary>
    /// Otherwise a town changes while the camera moves: paving sinks into the lawn, clocks into their towers, and roofs get holes.
    /// </summary>
    [Theory]
    [InlineData(0.2f, 9)]
    [InlineData(0.4f, 9)]
    public void A_simplified_building_keeps_its_shapes_and_colours(float tolerance, float mostPercent)
    {
        // Filled from several threads; the results are judged only after the loop, so one failure
        // lists each model over the limit.
        var changes = new ConcurrentDictionary<string, float>();
        var files = Directory.GetFiles(Path.Combine(DataFolders.FindContent(), "Models", "Plots"), "*.glb");

        Parallel.ForEach(files, file =>
        {
            var name = Path.GetFileNameWithoutExtension(file);
            var mesh = ModelReader.Read(name, File.ReadAllBytes(file)).Meshes.MaxBy(static mesh => mesh.Positions.Length)!;
            // The tolerance must be exactly one of MeshLevels.Tolerances, since its index selects
            // the level.
            var (positions, parts) = MeshLevels.Create(mesh, hasFronts: true)[Array.IndexOf(MeshLevels.Tolerances, tolerance)];
            // The size of a pixel in model units: a tolerance of 0.2 gives 0.2 / 2.5 = 0.08.
            changes[name] = ChangedPercent(mesh, positions, parts, tolerance / PixelsOfTolerance);
        });

        // Without this, an empty folder would pass.
        Assert.NotEmpty(changes);
        Assert.Empty(changes.Where(change => change.Value > mostPercent).Select(static change => $"{change.Key} {change.Value:0.0} %"));
    }

    /// <summary>The share of a model's pixels that differ, also from all of their neighbours.</summary>
    private static float ChangedPercent(Mesh mesh, Vector3[] positions, int[][] parts, float pixel)
    {
        // The diagonal is the longest extent from any direction, so the turned model fits, and the
        // extra pixels leave room for the border that Blur does not compute. A diagonal of 20.1 at
        // 0.08 gives 251 + 3 = 254.
        var side = (int)(mesh.Bounds.Size.Length() / pixel) + 3;
        var (changed, all) = (0, 0);
        // In radians, about 34 and 218 degrees, so nearly opposite sides are seen.
        foreach (var direction in (float[])[0.6f, 3.8f])
        {
            // Centres the model, turns it, then tilts its top towards the viewer, which in Draw is
            // the side of larger z.
            var view = Matrix4x4.CreateTranslation(-mesh.Bounds.Center) * Matrix4x4.CreateRotationY(direction) * Matrix4x4.CreateRotationX(float.DegreesToRadians(38));
            var original = Blur(Shrink(Draw(mesh, mesh.Positions, mesh.Parts, view, side * Samples, pixel / Samples), side), side);
            var simplified = Blur(Draw(mesh, positions, parts, view, side, pixel), side);
            for (var i = 0; i < original.Length; i++)
            {
                // Only pixels where the original shows something other than lawn form the whole,
                // so the size of the empty margin does not dilute the percentage.
                if (Vector3.Distance(original[i], _lawn) > 0.02f) all++;
                var difference = Vector3.Abs(original[i] - simplified[i]);
                if (Math.Max(difference.X, Math.Max(difference.Y, difference.Z)) > VisibleDifference) changed++;
            }
        }

        return changed * 100f / all;
    }

    /// <summary>
    /// Draws without perspective and keeps the nearest surface for each pixel. The triangles may
    /// come from a simplified level, but colours and normals are read from the original mesh, so a
    /// level has to keep the original vertex numbers.
    /// </summary>
    private static Vector3[] Draw(Mesh mesh, Vector3[] positions, int[][] parts, Matrix4x4 view, int side, float pixel)
    {
        var image = new Vector3[side * side];
        var heights = new float[side * side];
        Array.Fill(image, _lawn);
        Array.Fill(heights, float.MinValue);
        var projected = Array.ConvertAll(positions, position => Vector3.Transform(position, view) / pixel + new Vector3(side / 2f, side / 2f, 0));
        foreach (var triangle in parts.SelectMany(static part => part.Chunk(3)))
        {
            var (a, b, c) = (projected[triangle[0]], projected[triangle[1]], projected[triangle[2]]);
            var area = Cross(a, b, c);
            // Zero or negative means that the triangle has no area or shows its back.
            if (area <= 0) continue;
            var (from, to) = (Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));
            for (var y = Math.Max(0, (int)from.Y); y <= Math.Min(side - 1, (int)to.Y); y++)
                for (var x = Math.Max(0, (int)from.X); x <= Math.Min(side - 1, (int)to.X); x++)
                {
                    var at = new Vector3(x + 0.5f, y + 0.5f, 0);
                    // Each weight is the share of the triangle opposite its corner: at corner a
                    // the first is 1 and the others 0. A negative weight means that the pixel's
                    // centre lies outside.
                    var weights = new Vector3(Cross(b, c, at), Cross(c, a, at), Cross(a, b, at)) / area;
                    var height = Vector3.Dot(weights, new Vector3(a.Z, b.Z, c.Z));
                    if (Math.Min(weights.X, Math.Min(weights.Y, weights.Z)) < 0 || height <= heights[y * side + x]) continue;
                    heights[y * side + x] = height;
                    var color = Mix(weights, triangle, i => mesh.Colors[i].AsVector3());
                    var normal = Vector3.Normalize(Mix(weights, triangle, i => mesh.Normals[i]));
                    // Faces turned away from the sun keep 0.6 of their colour, those facing it the
                    // full colour.
                    image[y * side + x] = color * (0.6f + 0.4f * Math.Max(0, Vector3.Dot(normal, _toSun)));
                }
        }

        return image;
    }

    private static Vector3 Mix(Vector3 weights, int[] triangle, Func<int, Vector3> value) =>
        weights.X * value(triangle[0]) + weights.Y * value(triangle[1]) + weights.Z * value(triangle[2]);

    /// <summary>
    /// Twice the signed area of the triangle in the image plane, ignoring z; positive when a, b, c
    /// run counter-clockwise, as (0, 0), (1, 0), (0, 1) do with 1.
    /// </summary>
    private static float Cross(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

    private static Vector3[] Shrink(Vector3[] image, int side)
    {
        var small = new Vector3[side * side];
        // Finds the small pixel that a sample belongs to and adds a quarter of its colour. With
        // side 10, sample 47 is row 2, column 7 of the large image and goes to row 1, column 3,
        // which is index 13.
        for (var i = 0; i < image.Length; i++)
            small[i / (side * Samples) / Samples * side + i % (side * Samples) / Samples] += image[i] / (Samples * Samples);
        return small;
    }

    /// <summary>The mean of 3 x 3 pixels, so that shifted edges do not count.</summary>
    private static Vector3[] Blur(Vector3[] image, int side)
    {
        var blurred = new Vector3[image.Length];
        // The outermost pixels lack neighbours and are not computed below, so they keep the
        // background colour in both images and never count as changed.
        Array.Fill(blurred, _lawn);
        for (var y = 1; y < side - 1; y++)
            for (var x = 1; x < side - 1; x++)
            {
                var sum = Vector3.Zero;
                // i / 3 - 1 and i % 3 - 1 run from -1 to 1; i = 5, for example, is the right
                // neighbour in the same row.
                for (var i = 0; i < 9; i++) sum += image[(y + i / 3 - 1) * side + x + i % 3 - 1];
                blurred[y * side + x] = sum / 9;
            }

        return blurred;
    }
}
