/*
 * Holds what the terrain system needs to redraw one tile: the live height texture, a backup of it
 * and a view matrix looking straight down. The backup is taken on construction and copied back on
 * disposal, so the tile must hold its authored heights when this object is created.
 */
using Korvex.Engine.Terrain;

namespace Korvex.Utilities.Scenario.Terrain;

/// <summary>One deformable tile: its height map, a copy of the authored heights, and the camera that looks down on it.</summary>
public sealed class QuadrantData : IDisposable
{
    /// <summary>
    /// Half a tile along x and z puts the camera over the tile's middle. At 900 up, the system's
    /// far plane lies level with the tile's position.
    /// </summary>
    private static readonly Vector3 _cameraOffset = new(400, 900, 400);

    public QuadrantData(TerrainCollider terrain, int terrainArrayIndex, string name)
    {
        Name = name;
        Terrain = terrain;
        TerrainArrayIndex = terrainArrayIndex;
        Data = terrain.Data ?? throw new ArgumentException($"The tile of quadrant '{name}' has no terrain data.", nameof(terrain));
        TargetHeightTexture = Data.Textures.Heights;
        SourceHeight = new RenderTexture(TargetHeightTexture, TargetHeightTexture.Width, TargetHeightTexture.Height);
        Copy(TargetHeightTexture, SourceHeight);

        // The flip gives points in front of the camera a negative view z, which the system's
        // projection expects: -100 maps to -1 and -900 to 1.
        var camera = Matrix4x4.CreateScale(1, 1, -1) * Matrix4x4.CreateFromQuaternion(Rotations.Euler(90, 0, 0));
        camera.Translation = terrain.Transform.Position + _cameraOffset;
        Matrix4x4.Invert(camera, out var view);
        WorldToCameraMatrix = view;
    }

    public string Name { get; }

    public TerrainData Data { get; }

    public RenderTexture TargetHeightTexture { get; }

    /// <summary>The authored heights: the base of every rebuild.</summary>
    public RenderTexture SourceHeight { get; }

    public TerrainCollider Terrain { get; }

    public int TerrainArrayIndex { get; }

    public Matrix4x4 WorldToCameraMatrix { get; }

    /// <summary>Restores the authored heights.</summary>
    public void Dispose()
    {
        // The height texture may already be destroyed during teardown, but the backup is still
        // released below.
        if (!EngineObject.IsMissing(TargetHeightTexture)) Copy(SourceHeight, TargetHeightTexture);
        Data.MarkChanged();
        EngineObject.DestroyNow(SourceHeight);
    }

    private static void Copy(Texture source, RenderTexture target)
    {
        var commands = new DrawCommands();
        commands.Copy(source, target);
        commands.Execute();
    }
}
