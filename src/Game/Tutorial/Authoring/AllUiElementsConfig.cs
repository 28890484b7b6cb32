using Korvex.Engine.Assets;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps.TutorialStepElementData;

namespace Korvex.Vantor.Global.Tutorial.Authoring;

/// <summary>The catalogue of all elements that a step may show. The content check compares it with the overlay and with the steps.</summary>
public sealed class AllUiElementsConfig : DataAsset
{
    private const string PlaceholderId = "temp id";

    [Authored] private List<ParentToUiElement> _uiElementsList = [];

    /// <summary>The parents by id.</summary>
    public IReadOnlyDictionary<string, ParentToUiElement> UIElementsDictionary => _uiElementsList.ToDictionary(static parent => parent.ParentId);

    /// <summary>The names of all elements by id. Throws if an id is used twice.</summary>
    public Dictionary<string, string> ChildElementNames =>
        _uiElementsList.SelectMany(static parent => parent.UiElements).ToDictionary(static element => element.UiId, static element => element.Name);

    /// <summary>Adds an empty parent under a placeholder id.</summary>
    public void AddNewElement()
    {
        if (UIElementsDictionary.ContainsKey(PlaceholderId)) EngineLog.Error("Id have to be unique");
        else _uiElementsList.Add(new ParentToUiElement(PlaceholderId));
    }

    public void RemoveElement(int index) => _uiElementsList.RemoveAt(index);

    protected override void OnChanged() => TutorialUiDataProvider.Invalidate();

    /// <summary>The elements below one <see cref="Ui.TutorialUiController"/>, by which a step finds them.</summary>
    public sealed class ParentToUiElement(string parentId)
    {
        private string _parentId = parentId;
        private string _parentScene = "";
        private string _parentName = "";
        private List<UiElement> _uiElements = [];

        public ParentToUiElement()
            : this("")
        {
        }

        public string ParentId => _parentId;

        public string ParentScene => _parentScene;

        public string ParentName => _parentName;

        public IReadOnlyList<UiElement> UiElements => _uiElements;
    }

    /// <summary>An entry of the catalogue.</summary>
    public sealed class UiElement
    {
        private TutorialUiElementType _tutorialUiElementType = TutorialUiElementType.ScreenOverlay;
        private string _name = "";
        private string _uiId = "";

        public TutorialUiElementType TutorialUiElementType => _tutorialUiElementType;

        public string Name => _name;

        public string UiId => _uiId;

        public override string ToString() => $"{_name} ({_tutorialUiElementType})" + (TutorialDebug.ShowIdsInInspector ? $" [{_uiId}]" : "");
    }
}

/// <summary>Display options of the tutorial's pick lists.</summary>
public static class TutorialDebug
{
    public static bool ShowIdsInInspector { get; set; }
}
