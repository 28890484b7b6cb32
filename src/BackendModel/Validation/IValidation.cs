namespace Nimbral.Common.Validation;

/// <summary>An object that can validate its own values. Not used by the game.</summary>
public interface IValidation
{
    bool Validate();
}
