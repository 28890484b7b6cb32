using Korvex.Library.Component.ServiceLocator.Interfaces;

namespace Korvex.Vantor.Core.ChallengeTags.Services;

/// <summary>Keeps the look-ups of the tags. Questions go to the tags reader.</summary>
public interface ITagsService : IService;
