namespace Nimbral.Common.Promotions;

/// <summary>What to move from one backend environment to another. Not used by the game.</summary>
public interface IPromotionArgument
{
    string? TargetEnvironment { get; set; }
    string? Comment { get; set; }
    PromotionScope Scope { get; set; }

    /// <summary>Replace what the target already has.</summary>
    bool Overwrite { get; set; }
}

/// <summary>The default promotion arguments. Not used by the game.</summary>
public sealed class BasicPromotionArgument : IPromotionArgument
{
    public string? TargetEnvironment { get; set; }
    public string? Comment { get; set; }
    public PromotionScope Scope { get; set; }
    public bool Overwrite { get; set; }
}
