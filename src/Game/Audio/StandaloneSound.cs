namespace Korvex.Vantor.Global.Audio;

/// <summary>Provides the audio manager for a scene that runs without the game, where no loading step creates it.</summary>
public static class StandaloneSound
{
    /// <summary>Call it before the scene is loaded, whose components may play sounds at once.</summary>
    public static void Start() =>
        Scenes.Keep(Templates.Instantiate(App.Assets.LoadResource<SceneObject>("Prefabs/StandaloneSound")!));
}
