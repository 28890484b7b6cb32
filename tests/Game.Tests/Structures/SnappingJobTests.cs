/*
 * Checks structure snapping through EcsSnappingCalculator.CalculateSnapping, and separately the
 * rotation of a Line. The tests build collections of snap lines and collider segments; Snap hands
 * them over together with their summed line and collider counts and a footprint of 2 by 2 by 2. A
 * placement's centre therefore lies 1 in front of its line, half the depth of that footprint.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Vantor.Core.Structures.Snapping.Config;
using Korvex.Vantor.Core.Structures.Snapping.ECS;
using Korvex.Vantor.Core.Structures.Snapping.ECS.Jobs.Data;

namespace Korvex.Vantor.Tests.Structures;

public sealed class SnappingJobTests
{
    private static readonly Vector3 _size = new(2, 2, 2);

    private readonly EcsSnappingCalculator _calculator = new(new StructureSnappingGlobalConfig());

    [Theory]
    [InlineData(3.2f, 3)]
    [InlineData(-4, 0)]
    [InlineData(30, 11)]   // the last step lies beyond the end of the line
    public void Slides_along_a_line_in_whole_steps_and_faces_it(float fingerX, float expectedX)
    {
        // Steps count from the start of the line: 3.2 settles on 3, and -4 is held at 0. The line
        // ends at 10.5, but a finger at 30 still gets step 11.
        var placement = Assert.Single(Snap(new Vector3(fingerX, 0, 4), Wall(0, 10.5f, 0)));

        Assert.True(Vectors.Same(new Vector3(expectedX, 0, 1), placement.Position), $"{placement.Position}");
        Assert.True(Vectors.Same(-Vectors.Forward, Vector3.Transform(Vectors.Forward, placement.Rotation)));
    }

    [Fact]
    public void Takes_the_first_free_candidate_of_its_search_and_not_the_lowest_weight()
    {
        // Lines too short for the precise pass, whose candidates weigh 5, 1, 9 and 2.
        var collection = new SnappingLineCollection { WeightMultiplier = 1 };
        // Each line is 0.002 long and lies at z -1, so its candidate stands at z 0 and weighs as
        // much as its distance in x from the finger at the origin.
        foreach (var x in (float[])[5, 1, 9, -2])
            collection.AddSnap(new Vector3(x - 0.001f, 0, -1), new Vector3(x + 0.001f, 0, -1), Vectors.Forward, Vectors.Forward);
        Assert.Equal(1, Assert.Single(Snap(Vector3.Zero, collection)).LineIndex);

        // Blocks the candidate at x 1. The lowest weight left is 2, at index 3, yet the search
        // settles on index 0 with weight 5.
        collection.AddCollider(new Vector3(1, 0, -5), new Vector3(1, 0, 5));

        Assert.Equal(0, Assert.Single(Snap(Vector3.Zero, collection)).LineIndex);
    }

    [Theory]
    [InlineData(4.7f, 5.3f, 1, false)]   // wholly inside the footprint: only the diagonal meets it
    [InlineData(6, 9, 1, false)]         // touches the side
    [InlineData(4.5f, 5.5f, 2, false)]   // collinear with the back edge
    [InlineData(0, 10, 3, true)]         // parallel to it
    [InlineData(6.1f, 9, 1, true)]
    public void Colliders_of_other_collections_block_a_candidate(float fromX, float toX, float z, bool isFree)
    {
        // The obstacle has no snap lines, so it can't add a placement of its own and the count
        // below depends on the wall alone.
        var obstacle = new SnappingLineCollection { WeightMultiplier = 1 };
        for (var i = 0; i < 11; i++) obstacle.AddCollider(new Vector3(i, 0, 50), new Vector3(i + 1, 0, 50));
        // The wall's candidate stands at (5, 0, 1), so its footprint covers x 4 to 6 and z 0 to 2.
        // Touching that border already blocks it.
        obstacle.AddCollider(new Vector3(fromX, 0, z), new Vector3(toX, 0, z));

        Assert.Equal(isFree ? 1 : 0, Snap(new Vector3(5, 0, 4), obstacle, Wall(0, 10, 0)).Count);
    }

    [Fact]
    public void Sorts_one_placement_per_collection_by_weighted_distance_also_on_worker_threads()
    {
        var walls = Enumerable.Range(0, 200).Select(static i => Wall(0, 10, i + 10)).ToArray();
        // The placement of wall i is i + 11 away from the finger. Wall 150 is 161 away but comes
        // before wall 0 at 11, because a larger multiplier favours its collection.
        walls[150].WeightMultiplier = 100;

        var placements = Snap(new Vector3(3, 0, 0), walls);

        Assert.Equal([150, .. Enumerable.Range(0, 200).Where(static i => i != 150)], placements.Select(static p => p.CollectionId));
        Assert.All(placements, static placement => Assert.Equal(3, placement.Position.X, 0.001f));
        Assert.Empty(Snap(Vector3.Zero));
    }

    [Fact]
    public void A_line_turns_about_a_pivot_with_its_normals()
    {
        var line = new Line(new Vector3(10, 0, 1), new Vector3(10, 0, 3), Vectors.Right, Vectors.Right, 4, 2);

        // The centre lies 2 along +z from the pivot. The quarter turn takes +z to +x, hence 10 + 2
        // = 12, and takes the +x normals to -z.
        var turned = line.RotateAround(new Vector3(10, 0, 0), Rotations.Euler(0, 90, 0));

        Assert.True(Vectors.Same(new Vector3(12, 0, 0), turned.Center), $"{turned.Center}");
        Assert.True(Vectors.Same(-Vectors.Forward, turned.FromNormal) && Vectors.Same(-Vectors.Forward, turned.ToNormal));
    }

    private static SnappingLineCollection Wall(float fromX, float toX, float z)
    {
        var collection = new SnappingLineCollection { WeightMultiplier = 1 };
        collection.AddSnap(new Vector3(fromX, 0, z), new Vector3(toX, 0, z), Vectors.Forward, Vectors.Forward);
        return collection;
    }

    private IReadOnlyList<SnappingPosition> Snap(Vector3 finger, params SnappingLineCollection[] collections) => _calculator.CalculateSnapping(
        finger, collections, collections.Sum(static c => c.Lines.Count), collections.Sum(static c => c.Colliders.Count), _size);
}
