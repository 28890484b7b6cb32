/*
 * Fills the land with houses and trees and imitates the building tools on them, without going
 * through the game's services. The constructor places the town; DragHouse, DrawRoad and PaintTrees
 * are then called with the seconds since their action began and derive their state from that time.
 * DropHouse ends a drag and needs a DragHouse before it. Everything created hangs below one root
 * object, which Dispose destroys.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Terrain;
using Korvex.Engine.Ui;

namespace Korvex.Benchmarks;

/// <summary>
/// Adds 40 houses and 300 trees to the loaded land, and changes them the way the building tools do. It works on renderers, so it
/// needs neither money nor a free plot.
/// </summary>
internal sealed class StandInTown : IDisposable
{
    private const int Houses = 40;
    private const int Trees = 300;
    private const float TreesPerSecond = 15;

    private static readonly string[] _houseModels =
        ["House_Cottage", "House_FamilyHome", "House_Bakery", "House_TownHouse", "House_Villa", "House_GabledHouse", "House_TimberHouse", "House_Cafe"];

    private static readonly string[] _treeModels = ["Tree_Oak1", "Tree_Linden1", "Tree_Birch1", "Tree_Fir1", "Tree_Cherry1", "Tree_Maple1"];

    private readonly SceneObject _root = new("Benchmark town");
    /// <summary>
    /// The fixed seed gives the same trees in every run.
    /// </summary>
    private readonly Random _random = new(1);
    private readonly List<MeshRenderer> _trees = [];
    private readonly PropertyBlock _tint = new();
    private readonly Mesh[] _houseMeshes = Load(_houseModels);
    private readonly Mesh[] _treeMeshes = Load(_treeModels);
    private MeshRenderer? _inHand;
    private MeshRenderer? _road;

    public StandInTown()
    {
        _tint.SetColor("_ColorOverlay", Color.Parse("#FFC24A73"));
        // Four rows of ten houses, 15 apart in a row and 17 between rows. House 23 stands in
        // column 3 of row 2, at x = -23 and z = -10, and uses mesh 23 % 8 = 7.
        for (var i = 0; i < Houses; i++) Place(_houseMeshes[i % _houseMeshes.Length], new Vector3(i % 10 * 15 - 68, 0, i / 10 * 17 - 44));
        // Trees stand in four strips, each 7 to 10 beyond a row of houses: the row at z = -44 has
        // its trees between -37 and -34.
        for (var i = 0; i < Trees; i++) Plant(new Vector3(_random.NextSingle() * 150 - 75, 0, i % 4 * 17 - 37 + _random.NextSingle() * 3));
    }

    /// <summary>Moves a house in a circle and tints the trees in its way.</summary>
    public void DragHouse(float seconds)
    {
        // Created by the first drag and kept, so later drags move the same house.
        _inHand ??= Place(_houseMeshes[4], Vector3.Zero);
        _inHand.IsMoving = true;
        // A radius of 18 at 2 radians a second takes about 3.1 s for a circle.
        var at = OnGround(Focus() + new Vector3(MathF.Sin(seconds * 2), 0, MathF.Cos(seconds * 2)) * 18);
        _inHand.Transform.Position = at + Vector3.UnitY * 1.7f;
        // The distance is measured from the point on the ground, not from the raised house. Trees
        // that are no longer within 7 lose their tint in the same pass.
        foreach (var tree in _trees) tree.SetBlock(Vector3.Distance(tree.Transform.Position, at) < 7 ? _tint : null);
    }

    public void DropHouse()
    {
        // Replaces just the height, which removes the lift of 1.7 and keeps the place.
        _inHand!.Transform.Position = OnGround(_inHand.Transform.Position);
        _inHand.IsMoving = false;
        foreach (var tree in _trees) tree.SetBlock(null);
    }

    /// <summary>Rebuilds a growing strip in every frame.</summary>
    public void DrawRoad(float seconds)
    {
        var buffer = new MeshBuffer();
        var start = Focus() - new Vector3(40, 0, 0);
        // The strip has 3 cross-sections at 0 s and 53 at 2 s, one metre apart.
        for (var metre = 0; metre < 3 + seconds * 25; metre++)
        {
            var at = OnGround(start + new Vector3(metre, 0, 8 * MathF.Sin(metre * 0.08f))) + Vector3.UnitY * 0.3f;
            var left = buffer.Add(at - Vector3.UnitZ * 3.5f, Vector3.UnitY, Color.Parse("#77757D"), 0);
            buffer.Add(at + Vector3.UnitZ * 3.5f, Vector3.UnitY, Color.Parse("#77757D"), 0);
            // Each cross-section adds two vertices, so the previous pair lies just before this
            // one. At metre 1, left is 2 and the quad joins 0, 1, 3 and 2.
            if (metre > 0) buffer.AddQuad(left - 2, left - 1, left + 1, left);
        }

        var mesh = buffer.ToMesh("Road");
        _road ??= Place(mesh, Vector3.Zero);
        // The vertices are already in world space, so the height and half turn that Place gives
        // have to be undone.
        _road.Transform.SetPositionAndRotation(Vector3.Zero, Quaternion.Identity);
        // In the first call the road already holds the new mesh, which must survive. Later calls
        // destroy the mesh they replace, or one would pile up per frame.
        if (!ReferenceEquals(_road.Mesh, mesh)) EngineObject.Destroy(_road.Mesh);
        _road.Mesh = mesh;
    }

    public void PaintTrees(float seconds)
    {
        // Catches up with the time, whatever the frame rate: at 2 s the total is brought to 330. A
        // call with an earlier time plants nothing.
        while (_trees.Count < Trees + seconds * TreesPerSecond)
            Plant(Focus() + new Vector3(seconds * 20 - 30 + _random.NextSingle() * 8, 0, _random.NextSingle() * 8 - 14));
    }

    /// <summary>A card over a blurred backdrop, as popups have it. Returns the card.</summary>
    public RectTransform OpenMenu()
    {
        var screen = new SceneObject("Menu", new RectTransform());
        screen.SetParent(_root, keepWorldPlacement: false);
        var canvas = screen.AddComponent<Canvas>();
        canvas.RenderKind = CanvasKind.Overlay;
        canvas.SortingOrder = 100;
        Add<Backdrop>(new Vector2(4000, 4000)).Color = Color.Parse("#26343B94");
        var card = Add<Image>(new Vector2(960, 700));
        card.Color = Color.Parse("#FFFBF3");
        card.CornerRadius = 40;
        return card.Rectangle;

        T Add<T>(Vector2 size) where T : Component
        {
            var child = new SceneObject(typeof(T).Name, new RectTransform { SizeDelta = size });
            child.SetParent(screen, keepWorldPlacement: false);
            return child.AddComponent<T>();
        }
    }

    public void Dispose() => EngineObject.Destroy(_root);

    /// <summary>
    /// Takes the first file of that name in any subfolder and its first mesh; a missing model
    /// throws.
    /// </summary>
    private static Mesh[] Load(string[] models) => [.. models.Select(static name => ModelReader.Read(name, File.ReadAllBytes(
        Directory.EnumerateFiles(EngineHost.Current.Services.Folders.Content, name + ".glb", SearchOption.AllDirectories).First())).Meshes[0])];

    private static Vector3 OnGround(Vector3 at) => at with { Y = Ground.HeightAt(at) };

    private static Vector3 Focus()
    {
        var camera = Camera.Main!.Transform;
        // Follows the view direction to height 0. From a height of 50 with Forward.Y = -0.5 the
        // factor is -100, so the point lies 100 ahead. The camera must not look level, as that
        // would divide by zero.
        return camera.Position - camera.Forward * (camera.Position.Y / camera.Forward.Y);
    }

    private void Plant(Vector3 at) => _trees.Add(Place(_treeMeshes[_random.Next(_treeMeshes.Length)], at));

    private MeshRenderer Place(Mesh mesh, Vector3 at)
    {
        var made = new SceneObject(mesh.Name);
        made.SetParent(_root, keepWorldPlacement: false);
        // The height passed in is ignored, because OnGround replaces it.
        made.Transform.SetPositionAndRotation(OnGround(at), Rotations.Euler(0, 180, 0));
        var renderer = made.AddComponent<MeshRenderer>();
        renderer.Mesh = mesh;
        return renderer;
    }
}
