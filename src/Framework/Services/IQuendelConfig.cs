namespace Korvex.Quendel.Core;

/// <summary>A set of bindings that belong together, applied with <see cref="QuendelContainer.LoadConfig"/>.</summary>
public interface IQuendelConfig
{
    void DoBindings();
}
