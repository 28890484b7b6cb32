using Korvex.Engine.Assets;
using Korvex.Engine.Content;

namespace Korvex.Engine.Animation;

/// <summary>Loads clips, from their own files or inline from an animator state.</summary>
internal sealed class ClipLoader : IAssetLoader
{
    public IReadOnlyList<string> Extensions { get; } = [".clip"];

    public bool IsYaml => true;

    public EngineObject? Load(AssetFile file) => file.Parse() is { } root ? Read(file, root, file.Name) : null;

    public static AnimationClip Read(AssetFile file, ContentNode root, string name)
    {
        var fields = new ClipFields();
        file.Fill(fields, root, "address", "labels", "curves", "events");
        var curves = new List<ClipCurve>();
        foreach (var (target, value) in root["curves"]?.Entries ?? []) curves.Add(new ClipCurve(target.Text, ReadCurve(file, value)));
        var events = new List<ClipEvent>();
        foreach (var entry in root["events"]?.Items ?? [])
        {
            var call = new EventFields();
            file.Fill(call, entry, "with");
            events.Add(new ClipEvent(call.at, call.call, entry["with"] is { } with ? ReadArgument(file, with) : null));
        }

        var length = fields.length;
        if (length <= 0)
            foreach (var curve in curves)
                length = Math.Max(length, curve.Curve.Duration);
        return new AnimationClip(name, length, fields.loop, curves, events);
    }

    private static Curve ReadCurve(AssetFile file, ContentNode value)
    {
        if (ValueReader.TryNumber(value, out var constant)) return new Curve(new CurveKey(0, constant));
        var holder = new CurveField();
        new ValueReader(file.Store).Set(holder, value, nameof(CurveField.curve), value, null);
        return holder.curve;
    }

    private static object? ReadArgument(AssetFile file, ContentNode node) =>
        node["asset"] is { } address ? file.Store.LoadDependency(address, typeof(SceneObject)) :
        !node.IsQuoted && int.TryParse(node.Text, out var integer) ? integer :
        !node.IsQuoted && ValueReader.TryNumber(node, out var number) ? number : node.Text;

#pragma warning disable IDE1006 // field names match the keys in the files
    private sealed class ClipFields
    {
        public float length;
        public bool loop;
    }

    private sealed class EventFields
    {
        public float at;
        public string call = "";
    }

    private sealed class CurveField
    {
        public Curve curve = new();
    }
#pragma warning restore IDE1006
}
