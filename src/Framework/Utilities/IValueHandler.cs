namespace Korvex.Quendel.Core;

/// <summary>A component that displays or animates one number, such as a bar or a slider.</summary>
public interface IValueHandler
{
    float Value { get; set; }
}
