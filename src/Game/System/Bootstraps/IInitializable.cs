namespace Korvex.Vantor.System.Bootstraps;

/// <summary>A scene object that waits until its area has loaded.</summary>
public interface IInitializable
{
    void Initialize();
}
