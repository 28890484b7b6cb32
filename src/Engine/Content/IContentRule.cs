namespace Korvex.Engine.Content;

/// <summary>
/// A rule on authored content that loading alone cannot see, such as ids that must differ between files. Every class of
/// the program that implements it takes part in the content check.
/// </summary>
public interface IContentRule
{
    void Check(ContentCheck check);
}
