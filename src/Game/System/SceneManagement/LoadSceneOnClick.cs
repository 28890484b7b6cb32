namespace Korvex.Vantor.System.SceneManagement;

/// <summary>Loads its scene when the button on the same object is clicked. Not used by the game.</summary>
public sealed class LoadSceneOnClick : SceneLoader
{
    protected override void OnCreated()
    {
        base.OnCreated();
        Owner.GetComponent<Button>()!.OnClick.AddListener(LoadScene);
    }
}
