namespace Korvex.Vantor.System.Bootstraps;

/// <summary>A scene object that is initialized once its area has loaded.</summary>
public interface IInitializable
{
    void Initialize();
}
