using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>Sets and clears flags on the buildable area. Cells outside the grid are ignored.</summary>
public sealed class AreaDataWriter(AreaTraverser areaTraverser, AreaData areaData) : IDataWriter
{
    private readonly AreaTraverser _areaTraverser = areaTraverser;
    private readonly AreaData _areaData = areaData;
    private readonly List<Vector3> _worldSpaceCoords = new(20);

    /// <returns>
    /// World positions of the cells that changed, for clearing them later. The list is valid until the next call.
    /// </returns>
    public List<Vector3> SetFlags(Vector3 position, float radius, AreaFlags flags, bool ignoreAlreadySet)
    {
        _worldSpaceCoords.Clear();
        foreach (var cell in CellsOf(position, radius))
        {
            if (ignoreAlreadySet && _areaData.HasFlagsLocalCoordinates(cell.X, cell.Y, flags)) continue;
            _areaData.SetFlags(cell.X, cell.Y, flags);
            _worldSpaceCoords.Add(_areaData.ToWorldCoordinateSpace(cell.X, position.Y, cell.Y));
        }

        return _worldSpaceCoords;
    }

    public void RemoveFlags(Vector3 position, float radius, AreaFlags flags)
    {
        foreach (var cell in CellsOf(position, radius)) _areaData.RemoveFlags(cell.X, cell.Y, flags);
    }

    public void SetFlags(List<Cell> cells, AreaFlags flags)
    {
        foreach (var cell in cells) _areaData.SetFlags(cell.X, cell.Y, flags);
    }

    public void RemoveFlags(List<Cell> cells, AreaFlags flags)
    {
        foreach (var cell in cells) _areaData.RemoveFlags(cell.X, cell.Y, flags);
    }

    /// <summary>Clears the flags of the cells at these corner positions.</summary>
    public void RemoveFlags(List<Vector3> worldCoordinatePoints, AreaFlags flags)
    {
        foreach (var point in worldCoordinatePoints)
        {
            var place = _areaData.ToDataCoordinateSpace(point);
            _areaData.RemoveFlags((int)MathF.Round(place.X), (int)MathF.Round(place.Z), flags);
        }
    }

    public void SetFlags(Quadrilateral worldRect, AreaFlags flags) => SetFlags(CellsOf(worldRect), flags);

    public void RemoveFlags(Quadrilateral worldRect, AreaFlags flags) => RemoveFlags(CellsOf(worldRect), flags);

    public void SetPointsOutsideOfPolygonalArea(List<Polygon> polygonsWorldCoordinates, AreaFlags areaFlags)
    {
        var polygons = polygonsWorldCoordinates.ConvertAll(
            polygon => polygon.Vertices.ConvertAll(vertex => _areaData.ToDataCoordinateSpace(vertex).ToXz()));
        SetFlags(_areaTraverser.GetPointsOutsideOfPolygonalArea(polygons, _areaData.Width, _areaData.Height), areaFlags);
    }

    /// <summary>The result is reused by the next query.</summary>
    public HashSet<Cell> CellsOf(Vector3 position, float radius) => _areaTraverser.GetPointsInsideRadius(
        _areaData.ToDataCoordinateSpace(position).ToXz(), MathF.Ceiling(_areaData.ToDataRadius(position, radius)));

    /// <summary>The result is reused by the next query.</summary>
    public List<Cell> CellsOf(in Quadrilateral worldRect) => _areaTraverser.GetPointsInRect(_areaData.ToDataCoordinateSpace(worldRect));
}
