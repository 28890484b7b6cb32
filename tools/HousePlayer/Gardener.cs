using System.Numerics;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Utilities;

namespace Korvex.HousePlayer;

/// <summary>Paints with the nature brushes, and clears away what lands where it is not wanted.</summary>
internal sealed class Gardener(TestBoard board)
{
    private const float TickSeconds = 0.06f;
    private const int TicksForOneTree = 24;

    private readonly INatureBrushService _service = board.Service<INatureBrushService>();
    private readonly IAreaDataReader _area = TestBoard.Reader<IAreaDataReader>();

    public bool IsFree(Vector2 position, float radius = 1) => _area.AnyFlagSet(position.ToHorizontalVec3(), radius, AreaFlags.Free, true);

    /// <summary>Holds the brush on a spot for some ticks, or until it has left <paramref name="limit"/> plants.</summary>
    public void Dab(string brush, Vector2 spot, int ticks, Func<Vector2, bool> isWanted, int limit = int.MaxValue)
    {
        Select(brush);
        var known = BoardBrushing.Props.Select(static prop => prop.Id).ToHashSet();
        _service.BeginPaint(spot.ToHorizontalVec3());
        for (var i = 0; i < ticks && limit > 0; i++)
        {
            _service.Paint(spot.ToHorizontalVec3());
            board.Host.Run(1, TickSeconds);
            foreach (var prop in BoardBrushing.Props.Where(prop => known.Add(prop.Id)).ToList())
            {
                if (limit > 0 && isWanted(prop.Position.ToXz())) limit--;
                else _service.DestroyNatureProp(prop.Id);
            }
        }

        _service.EndPaint();
    }

    /// <summary>One plant close to a spot, for avenues and rows.</summary>
    public void PlantOne(string brush, Vector2 spot)
    {
        if (IsFree(spot, 1.2f)) Dab(brush, spot, TicksForOneTree, position => Vector2.Distance(position, spot) < 1.3f, limit: 1);
    }

    private void Select(string brush)
    {
        board.SelectNatureBrush(brush);
        board.Host.Run(3);
    }
}
