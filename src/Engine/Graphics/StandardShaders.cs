namespace Korvex.Engine.Graphics;

/// <summary>The engine's built-in shaders, loaded from the content folder "Shaders".</summary>
public static class StandardShaders
{
    private static readonly HostValue<Dictionary<string, Shader>> _shaders = new(static () => []);

    /// <summary>The shader for models that have no material of their own.</summary>
    public static Shader Town => Get("Town");

    /// <summary>
    /// False while the first start on a machine still compiles them. Behind a loading screen, wait for it before the world is drawn.
    /// </summary>
    public static bool AreCompiled => !EngineHost.Current.Graphics.IsCompiling;

    /// <summary>Loads a shader by file name without extension. A missing or invalid one is logged and draws bright pink.</summary>
    public static Shader Get(string name)
    {
        if (_shaders.Value.TryGetValue(name, out var shader) && !shader.IsDestroyed) return shader;
        var path = Path.Combine(EngineHost.Current.Services.Folders.Content, "Shaders", name + ".shader");
        try
        {
            shader = ShaderReader.Read(name, path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            EngineLog.Error($"Shader {path} cannot be read: {exception.Message}");
            shader = new Shader(name, "");
        }

        return _shaders.Value[name] = shader;
    }
}
