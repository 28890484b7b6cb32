using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Vantor.System.SceneManagement;

/// <summary>Opens its scene when the button beside it is pressed.</summary>
public sealed class LoadSceneOnClick : SceneLoader
{
    protected override void OnCreated()
    {
        base.OnCreated();
        Owner.GetComponent<Button>()!.OnClick.AddListener(LoadScene);
    }
}
