using Korvex.Vantor.Core.Structures.Validation;

namespace Korvex.Vantor.Core.Validation;

/// <summary>Checks a road or structure candidate against an ordered list of rules.</summary>
public interface IValidationChain<in TData>
{
    /// <summary>Returns <see cref="ValidationResult.Success"/> or the code of the first rule that fails.</summary>
    ValidationResult Validate(TData data);
}

/// <summary>One rule of a chain. It reports by calling either Succeed or Fail on the context.</summary>
public interface IValidator<in TContext, in TData>
{
    void Validate(TContext context, TData data);
}

/// <summary>Runs validators in order until one fails. Not re-entrant.</summary>
/// <typeparam name="TContext">The derived chain itself, which validators receive as their context.</typeparam>
/// <typeparam name="TData">The candidate.</typeparam>
public abstract class ValidationChain<TContext, TData> : IValidationChain<TData>
    where TContext : ValidationChain<TContext, TData>
{
    private static readonly ILogger _logger = LoggerProvider.Get<TContext>();

    private readonly IValidator<TContext, TData>[] _validators;
    private ValidationResult _result;
    private bool _failed;
    private bool _succeeded;

    protected ValidationChain() => _validators = Validators;

    /// <summary>Read once, before the body of the derived constructor runs.</summary>
    protected abstract IValidator<TContext, TData>[] Validators { get; }

    public virtual ValidationResult Validate(TData data)
    {
        foreach (var validator in _validators)
        {
            _failed = false;
            _succeeded = false;
            _result = ValidationResult.None;
            validator.Validate((TContext)this, data);

            if (!_failed && !_succeeded) _logger.Error("Validation Succeed/Fail not called");
            if (_result != ValidationResult.Success) return _result;
        }

        return ValidationResult.Success;
    }

    public void Succeed()
    {
        if (_failed)
        {
            _logger.Error("Can not succeed an already failed validation");
            return;
        }

        _succeeded = true;
        _result = ValidationResult.Success;
    }

    public void Fail(ValidationResult reason)
    {
        if (_succeeded)
        {
            _logger.Error("Can not fail an already succeeded validation");
            return;
        }

        _failed = true;
        _result = reason;
    }
}
