namespace Korvex.Engine.Graphics;

/// <summary>Named colours. The asset that `project.yaml` names as the project's palette implements it.</summary>
public interface IPalette
{
    bool TryGetColor(string name, out Color color);
}
