namespace Korvex.Engine.Content;

/// <summary>Reads curve keys. An easing name in a key shapes the segment from the previous key.</summary>
internal static class CurveReader
{
    /// <summary>A "hold" keeps the previous value until this many seconds before its key.</summary>
    private const float HoldEpsilon = 0.0001f;

    public static bool TryAdd(List<CurveKey> keys, ContentNode node)
    {
        if (node.Items.Count is < 2 or > 4 || !ValueReader.TryNumber(node.Items[0], out var time) ||
            !ValueReader.TryNumber(node.Items[1], out var value)) return false;
        switch (node.Items.Count)
        {
            case 2:
                keys.Add(new CurveKey(time, value));
                return true;
            case 3:
                return keys.Count > 0 && TryAddEased(keys, time, value, node.Items[2].Text);
            default:
                if (!ValueReader.TryNumber(node.Items[2], out var slopeIn) || !ValueReader.TryNumber(node.Items[3], out var slopeOut)) return false;
                keys.Add(new CurveKey(time, value, slopeIn, slopeOut));
                return true;
        }
    }

    /// <summary>All easings are cubics, so a single Hermite segment represents them exactly.</summary>
    private static bool TryAddEased(List<CurveKey> keys, float time, float value, string easing)
    {
        var before = keys[^1];
        var slope = (value - before.Value) / (time - before.Time);
        var (start, end) = easing switch
        {
            "linear" => (slope, slope),
            "in" => (3 * slope, 0),
            "popup" => (4.2f * slope, 0),
            "hold" => (0f, 0f),
            _ => (float.NaN, 0),
        };
        if (float.IsNaN(start)) return false;
        keys[^1] = before with { OutTangent = start };
        if (easing == "hold") keys.Add(new CurveKey(time - HoldEpsilon, before.Value));
        keys.Add(new CurveKey(time, value, end));
        return true;
    }
}
