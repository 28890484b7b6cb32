namespace Korvex.Vantor.Core.ChallengeTags.Services;

/// <summary>Builds the tag lookup tables. Query them through the tags reader.</summary>
public interface ITagsService : IService;
