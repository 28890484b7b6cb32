namespace Nimbral.Common.Validation;

/// <summary>A record that can tell whether its own values make sense.</summary>
public interface IValidation
{
    bool Validate();
}
