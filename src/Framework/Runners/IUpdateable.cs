namespace Korvex.Quendel.Core;

/// <summary>A plain object that wants a call in every frame; see <see cref="IUpdateProvider"/>.</summary>
public interface IUpdateable
{
    void Update();
}
