namespace Korvex.Quendel.Core;

/// <summary>A non-component object that is updated every frame; see <see cref="IUpdateProvider"/>.</summary>
public interface IUpdateable
{
    void Update();
}
