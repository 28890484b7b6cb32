using Korvex.Engine.Assets;
using Korvex.Engine.Content;

namespace Korvex.Engine.Animation;

/// <summary>Reads clips, from files of their own or from the state that plays them.</summary>
internal sealed class ClipLoader : IAssetLoader
{
    public IReadOnlyList<string> Endings { get; } = [".clip"];

    public bool IsWritten => true;

    public EngineObject? Load(AssetFile file) => file.Parse() is { } root ? Read(file, root, file.Name) : null;

    public static AnimationClip Read(AssetFile file, ContentNode root, string name)
    {
        var written = new Written();
        file.Fill(written, root, "address", "labels", "curves", "events");
        var curves = new List<ClipCurve>();
        foreach (var (target, value) in root["curves"]?.Entries ?? []) curves.Add(new ClipCurve(target.Text, ReadCurve(file, value)));
        var events = new List<ClipEvent>();
        foreach (var entry in root["events"]?.Items ?? [])
        {
            var call = new WrittenEvent();
            file.Fill(call, entry, "with");
            events.Add(new ClipEvent(call.at, call.call, entry["with"] is { } with ? ReadArgument(with) : null));
        }

        var length = written.length;
        if (length <= 0)
            foreach (var curve in curves)
                length = Math.Max(length, curve.Curve.Duration);
        return new AnimationClip(name, length, written.loop, curves, events);
    }

    private static Curve ReadCurve(AssetFile file, ContentNode value)
    {
        if (ValueReader.TryNumber(value, out var constant)) return new Curve(new CurveKey(0, constant));
        var holder = new WrittenCurve();
        new ValueReader(file.Store).Set(holder, value, nameof(WrittenCurve.curve), value, null);
        return holder.curve;
    }

    private static object ReadArgument(ContentNode node) =>
        !node.IsQuoted && int.TryParse(node.Text, out var whole) ? whole :
        !node.IsQuoted && ValueReader.TryNumber(node, out var number) ? number : node.Text;

#pragma warning disable IDE1006 // fields are named as they are written in the files
    private sealed class Written
    {
        public float length;
        public bool loop;
    }

    private sealed class WrittenEvent
    {
        public float at;
        public string call = "";
    }

    private sealed class WrittenCurve
    {
        public Curve curve = new();
    }
#pragma warning restore IDE1006
}
