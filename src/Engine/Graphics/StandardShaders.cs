namespace Korvex.Engine.Graphics;

/// <summary>The shaders that the engine itself needs, read from the content's folder "Shaders".</summary>
public static class StandardShaders
{
    private static readonly HostValue<Dictionary<string, Shader>> _shaders = new(static () => []);

    /// <summary>The look of the town: what a model without a material of its own is drawn with.</summary>
    public static Shader Town => Get("Town");

    /// <summary>By file name without ending. A missing or broken one is logged and everything drawn with it is bright pink.</summary>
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
