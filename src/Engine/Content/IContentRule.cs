namespace Korvex.Engine.Content;

/// <summary>
/// A content validation that loading alone cannot do, such as checking that ids are unique across files. The content check
/// discovers all implementations automatically.
/// </summary>
public interface IContentRule
{
    void Check(ContentCheck check);
}
