using Korvex.Engine.Assets;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps;

namespace Korvex.Vantor.Global.Tutorial.Authoring;

/// <summary>Creates and deletes the files of tutorial steps. Does nothing in a program that cannot write content.</summary>
public static class TutorialModuleConfigEditorLogic
{
    public const string TUTORIAL_FOLDER = "Assets/Tutorial";

    /// <summary>Writes an empty step under the first free name "NAME_StepN" in the module's folder and appends it to the list.</summary>
    public static void CreateStep(string name, List<TutorialStep> steps)
    {
        if (App.AssetWriter is not { } writer) return;

        var number = steps.Count + 1;
        while (writer.AddressOf($"{name}_Step{number}") != "") number++;
        var step = new TutorialStep();
        writer.Create(step, $"{TUTORIAL_FOLDER}/{name}/{name}_Step{number}.asset");
        steps.Add(step);
        TutorialUiDataProvider.Invalidate();
    }

    public static void RemoveConfigAsset(DataAsset toRemove)
    {
        if (App.AssetWriter is not { } writer || writer.PathOf(toRemove) is not { Length: > 0 } path) return;

        File.Delete(writer.Paths.Full(path));
        writer.Refresh();
        TutorialUiDataProvider.Invalidate();
    }
}
