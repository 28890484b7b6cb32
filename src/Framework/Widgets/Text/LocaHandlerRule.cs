using Korvex.Engine;
using Korvex.Engine.Content;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.UI.TextTools;

/// <summary>Reports label texts that a text id replaces at run time: editing them would change nothing.</summary>
internal sealed class LocaHandlerRule : IContentRule
{
    public void Check(ContentCheck check)
    {
        foreach (var (entry, asset) in check.Assets)
            if (asset is SceneObject template) Check(check, entry, template);
        foreach (var (entry, scene) in check.Scenes)
            foreach (var root in scene.Roots)
                Check(check, entry, root);
    }

    private static void Check(ContentCheck check, AssetEntry entry, SceneObject root)
    {
        foreach (var handler in root.GetComponentsInChildren<LocaHandler>(includeInactive: true))
            if (handler.LocaIdent.Length > 0 && handler.GetComponent<Label>() is { Text.Length: > 0 } label)
                check.Report(entry, $"the text '{label.Text}' of {PathOf(label.Owner)} is never shown: '{handler.LocaIdent}' replaces it");
    }

    private static string PathOf(SceneObject at) => at.Parent is { } parent ? $"{PathOf(parent)}/{at.Name}" : at.Name;
}
