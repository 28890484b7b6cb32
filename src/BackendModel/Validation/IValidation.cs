namespace Nimbral.Common.Validation;

/// <summary>An object that can validate its own values.</summary>
public interface IValidation
{
    bool Validate();
}
