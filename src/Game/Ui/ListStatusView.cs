namespace Korvex.Vantor.Global.UI;

/// <summary>What a list shows in place of its rows.</summary>
public enum ListStatus
{
    /// <summary>The list has rows.</summary>
    None,
    Loading,
    Empty,
    Failed,
}

/// <summary>Overlays a list with its loading, empty or failed state.</summary>
public sealed class ListStatusView : Component
{
    [Authored] private SceneObject _loading = null!;
    [Authored] private SceneObject _empty = null!;
    [Authored] private SceneObject _failed = null!;

    public ListStatus Status { get; private set; }

    public void Show(ListStatus status)
    {
        Status = status;
        _loading.SetActive(status == ListStatus.Loading);
        _empty.SetActive(status == ListStatus.Empty);
        _failed.SetActive(status == ListStatus.Failed);
    }
}
