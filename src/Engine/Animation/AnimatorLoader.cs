/*
 * Turns a parsed animator file into an AnimatorController in one pass. Load reads the parameters
 * first, because states and conditions check the names they use against that list, and ReadLayer
 * reads its states before its transitions for the same reason. Mistakes are reported with the
 * place of the node at fault, after which the code goes on with a fallback value. Nothing is kept
 * between loads; the file and the parameter list are handed from method to method.
 */
using Korvex.Engine.Assets;
using Korvex.Engine.Content;

namespace Korvex.Engine.Animation;

/// <summary>Loads animator controllers and validates every name in them: a typo would otherwise only show as a frozen screen.</summary>
internal sealed class AnimatorLoader : IAssetLoader
{
    /// <summary>
    /// The spaces belong to each sign: they keep " = " from matching inside " != ".
    /// </summary>
    private static readonly (string Sign, AnimatorTest Test)[] _comparisons =
        [(" > ", AnimatorTest.Greater), (" < ", AnimatorTest.Less), (" = ", AnimatorTest.Equals), (" != ", AnimatorTest.Differs)];

    public IReadOnlyList<string> Extensions { get; } = [".animator"];

    public bool IsYaml => true;

    public EngineObject? Load(AssetFile file)
    {
        if (file.Parse() is not { } root) return null;
        file.AllowOnly(root, "address", "labels", "parameters", "layers");
        var parameters = new List<AnimatorParameter>();
        foreach (var (name, value) in root["parameters"]?.Entries ?? []) parameters.Add(ReadParameter(file, name.Text, value));
        var layers = new List<AnimatorLayer>();
        foreach (var (name, value) in root["layers"]?.Entries ?? []) layers.Add(ReadLayer(file, name.Text, value, parameters));
        if (layers.Count == 0) file.Report(root.Place, "an animator needs 'layers'");
        return new AnimatorController(file.Name, parameters, layers);
    }

    private static AnimatorParameter ReadParameter(AssetFile file, string name, ContentNode value)
    {
        // Both "speed: float" and a map with 'kind' and 'default' are accepted; without a 'kind'
        // entry the node itself names the kind.
        var kindNode = value["kind"] ?? value;
        if (!Enum.TryParse<AnimatorParameterKind>(kindNode.Text, true, out var kind))
            file.Report(kindNode.Place, $"'{kindNode.Text}' is not a valid parameter kind (bool, trigger, int, float)");
        // Values of every kind are stored as floats, so true becomes 1 and false 0; a missing
        // default gives 0.
        var start = value["default"]?.Text switch { "true" => 1, "false" => 0, _ => ReadNumber(file, value["default"], 0) };
        return new AnimatorParameter(name, kind, start);
    }

    private static AnimatorLayer ReadLayer(AssetFile file, string name, ContentNode node, List<AnimatorParameter> parameters)
    {
        file.AllowOnly(node, "start", "states", "transitions");
        var states = new List<AnimatorState>();
        foreach (var (state, value) in node["states"]?.Entries ?? []) states.Add(ReadState(file, state.Text, value, parameters));
        var transitions = new List<AnimatorTransition>();
        foreach (var entry in node["transitions"]?.Items ?? [])
        {
            file.AllowOnly(entry, "from", "to", "when", "seconds");
            var from = entry["from"]?.Text;
            foreach (var end in new[] { entry["from"], entry["to"] })
                if (end is null || (end.Text != "any" && states.All(s => s.Name != end.Text)))
                    file.Report(end?.Place ?? entry.Place, $"there is no state '{end?.Text}'");
            var seconds = ReadNumber(file, entry["seconds"], 0);
            // "any" is turned into null, the value by which AnimatorPlan picks out the transitions
            // that apply from any state.
            transitions.Add(new AnimatorTransition(
                from == "any" ? null : from, entry["to"]?.Text ?? "", ReadConditions(file, entry, parameters), seconds));
        }

        // Without 'start' the first listed state is used. A layer with no states gets "", which
        // the next check reports because All is true for an empty list.
        var start = node["start"]?.Text ?? states.FirstOrDefault()?.Name ?? "";
        if (states.All(s => s.Name != start)) file.Report(node["start"]?.Place ?? node.Place, $"there is no state '{start}'");
        return new AnimatorLayer(name, start, states, transitions);
    }

    private static AnimatorState ReadState(AssetFile file, string name, ContentNode node, List<AnimatorParameter> parameters)
    {
        // A map is read as an inline clip and anything else that is not empty as the address of a
        // separate one. For state 'open' in a file named 'door', the inline clip is given
        // 'door.open'.
        var clip = node["clip"] switch
        {
            null or { IsEmpty: true } => null,
            { Kind: ContentNodeKind.Map } inline => ClipLoader.Read(file, inline, $"{file.Name}.{name}"),
            { } address => file.LoadDependency<AnimationClip>(address),
        };
        if (node["time"] is { } time) CheckParameter(file, time, time.Text, parameters);
        var extras = new Extras();
        file.Fill(extras, node, "clip", "tag", "time", "range");
        return new AnimatorState(name, clip, node["tag"]?.Text ?? "", node["time"]?.Text)
        {
            Behaviours = extras.behaviours,
            TimeRange = ReadNumber(file, node["range"], 1),
        };
    }

    private static List<AnimatorCondition> ReadConditions(AssetFile file, ContentNode transition, List<AnimatorParameter> parameters)
    {
        var conditions = new List<AnimatorCondition>();
        // A transition without conditions would hold at every check in
        // AnimatorValues.TryFindTransition, so 'when' is mandatory.
        if (transition["when"] is not { } when)
        {
            file.Report(transition.Place, "a transition needs 'when'");
            return conditions;
        }

        foreach (var node in when.Kind == ContentNodeKind.List ? when.Items : [when])
        {
            var condition = ReadCondition(node.Text);
            // A "done" condition carries an empty parameter name, so there is nothing to look up.
            if (condition.Test != AnimatorTest.Done) CheckParameter(file, node, condition.Parameter, parameters);
            conditions.Add(condition);
        }

        return conditions;
    }

    /// <summary>
    /// Splits text such as "speed &gt; 0.5" into parameter "speed", test Greater and value 0.5.
    /// "not open" becomes IsNot on "open", and text that fits no other form is taken as a parameter
    /// name tested with Is.
    /// </summary>
    private static AnimatorCondition ReadCondition(string text)
    {
        if (text == "done") return new AnimatorCondition("", AnimatorTest.Done);
        if (text.StartsWith("not ", StringComparison.Ordinal)) return new AnimatorCondition(text[4..], AnimatorTest.IsNot);
        foreach (var (sign, test) in _comparisons)
        {
            var at = text.IndexOf(sign, StringComparison.Ordinal);
            // The sign needs a name before it and a number after it. Otherwise the whole text
            // falls through as a name, so "speed > fast" is reported by CheckParameter as an
            // unknown parameter.
            if (at > 0 && float.TryParse(text[(at + sign.Length)..], global::System.Globalization.CultureInfo.InvariantCulture, out var value))
                return new AnimatorCondition(text[..at], test, value);
        }

        return new AnimatorCondition(text, AnimatorTest.Is);
    }

    /// <summary>
    /// A missing number silently gives the fallback, while an unreadable one gives it after a
    /// report.
    /// </summary>
    private static float ReadNumber(AssetFile file, ContentNode? written, float fallback)
    {
        if (written is null) return fallback;
        if (ValueReader.TryNumber(written, out var number)) return number;
        file.Report(written.Place, $"'{written.Text}' is not a number");
        return fallback;
    }

    private static void CheckParameter(AssetFile file, ContentNode at, string name, List<AnimatorParameter> parameters)
    {
        if (parameters.All(p => p.Name != name)) file.Report(at.Place, $"there is no parameter '{name}'");
    }

#pragma warning disable IDE1006 // field names match the keys in the files
    private sealed class Extras
    {
        public List<StateBehaviour> behaviours = [];
    }
#pragma warning restore IDE1006
}
