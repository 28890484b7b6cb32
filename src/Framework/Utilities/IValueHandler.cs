namespace Korvex.Quendel.Core;

/// <summary>Something that shows or plays one number, such as a bar or a slider.</summary>
public interface IValueHandler
{
    float Value { get; set; }
}
