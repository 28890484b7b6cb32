namespace Korvex.Engine.Content;

/// <summary>Reads the keys of a written curve. A word in a key shapes the way there from the key before.</summary>
internal static class CurveReader
{
    /// <summary>How long before its time a held value still stands.</summary>
    private const float Instant = 0.0001f;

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
                return keys.Count > 0 && TryShape(keys, time, value, node.Items[2].Text);
            default:
                if (!ValueReader.TryNumber(node.Items[2], out var slopeIn) || !ValueReader.TryNumber(node.Items[3], out var slopeOut)) return false;
                keys.Add(new CurveKey(time, value, slopeIn, slopeOut));
                return true;
        }
    }

    /// <summary>The eased ways are cubics, so that one stretch between two keys draws them exactly.</summary>
    private static bool TryShape(List<CurveKey> keys, float time, float value, string word)
    {
        var before = keys[^1];
        var slope = (value - before.Value) / (time - before.Time);
        var (start, end) = word switch
        {
            "linear" => (slope, slope),
            "in" => (3 * slope, 0),
            "popup" => (4.2f * slope, 0),
            "hold" => (0f, 0f),
            _ => (float.NaN, 0),
        };
        if (float.IsNaN(start)) return false;
        keys[^1] = before with { OutTangent = start };
        if (word == "hold") keys.Add(new CurveKey(time - Instant, before.Value));
        keys.Add(new CurveKey(time, value, end));
        return true;
    }
}
