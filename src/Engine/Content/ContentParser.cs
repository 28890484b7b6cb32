using YamlDotNet.Core;
using YamlDotNet.Core.Events;

namespace Korvex.Engine.Content;

/// <summary>Parses YAML into nodes with line and column information.</summary>
public static class ContentParser
{
    /// <summary>Parses a single document. Reports a problem and returns null if the file is invalid or empty.</summary>
    /// <param name="file">The path below the content folder, for messages.</param>
    public static ContentNode? Parse(string file, string text, ContentProblems problems)
    {
        using var reader = new StringReader(text);
        return Parse(file, reader, problems);
    }

    public static ContentNode? Parse(string file, TextReader text, ContentProblems problems)
    {
        var scanner = new Scanner(text);
        try
        {
            var parser = new Parser(scanner);
            parser.Consume<StreamStart>();
            if (!parser.TryConsume<DocumentStart>(out _))
            {
                problems.Report(new ContentLocation(file), "the file is empty");
                return null;
            }

            var root = Read(file, parser, problems);
            parser.Consume<DocumentEnd>();
            if (parser.Accept<DocumentStart>(out var second)) problems.Report(Place(file, second.Start), "only one YAML document is allowed");
            return root;
        }
        catch (YamlException exception)
        {
            problems.Report(Place(file, exception.Start), Describe(exception));
            return null;
        }
        catch (InvalidOperationException)
        {
            // The library throws it, without a message, at the first line after a bracket that is not closed.
            problems.Report(Place(file, scanner.CurrentPosition), "invalid YAML: a bracket is not closed above this line");
            return null;
        }
    }

    /// <summary>The library's message and the most likely remedy.</summary>
    public static string Describe(YamlException exception) =>
        $"invalid YAML: {exception.Message} A text with a colon or another special character needs quotes.";

    /// <summary>
    /// Reads the leading entries of a map and stops at the first key that is not wanted, so that indexing thousands of files
    /// stays fast.
    /// </summary>
    internal static IReadOnlyDictionary<string, ContentNode> ParseHead(string file, string fullPath, IReadOnlySet<string> wanted)
    {
        using var text = new StreamReader(fullPath);
        var head = new Dictionary<string, ContentNode>();

        // All errors are reported later, when the whole file is loaded.
        var problems = new ContentProblems();
        try
        {
            var parser = new Parser(text);
            parser.Consume<StreamStart>();
            if (!parser.TryConsume<DocumentStart>(out _) || !parser.TryConsume<MappingStart>(out _)) return head;
            while (parser.TryConsume<Scalar>(out var key) && wanted.Contains(key.Value)) head[key.Value] = Read(file, parser, problems);
        }
        catch (Exception exception) when (exception is YamlException or InvalidOperationException)
        {
            // This ends the head.
        }

        return head;
    }

    private static ContentNode Read(string file, Parser parser, ContentProblems problems)
    {
        if (parser.TryConsume<Scalar>(out var scalar))
            return new ContentNode { Place = Place(file, scalar.Start), Text = scalar.Value, IsQuoted = scalar.Style != ScalarStyle.Plain };

        if (parser.TryConsume<SequenceStart>(out var list))
        {
            var items = new List<ContentNode>();
            while (!parser.TryConsume<SequenceEnd>(out _)) items.Add(Read(file, parser, problems));
            return new ContentNode { Place = Place(file, list.Start), Kind = ContentNodeKind.List, Items = items };
        }

        if (parser.TryConsume<MappingStart>(out var map))
        {
            var entries = new List<(ContentNode, ContentNode)>();
            var keys = new HashSet<string>();
            while (!parser.TryConsume<MappingEnd>(out _))
            {
                var key = Read(file, parser, problems);
                var value = Read(file, parser, problems);
                if (key.Kind != ContentNodeKind.Text) problems.Report(key.Place, "a key must be a string");
                else if (!keys.Add(key.Text)) problems.Report(key.Place, $"duplicate key '{key.Text}'");
                else entries.Add((key, value));
            }

            return new ContentNode { Place = Place(file, map.Start), Kind = ContentNodeKind.Map, Entries = entries };
        }

        var at = parser.Current ?? throw new YamlException("the file ends too early");
        throw new YamlException(at.Start, at.End, "anchors and aliases are not supported in content files");
    }

    private static ContentLocation Place(string file, Mark mark) => new(file, (int)mark.Line, (int)mark.Column);
}
