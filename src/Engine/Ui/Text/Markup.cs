/*
 * Turns a rich label's string into runs of styled text in one pass. Read looks for bracket pairs
 * and hands each to ReadTag, which either appends the text before the tag and updates the style,
 * or refuses it, so that its characters stay in the pending text. A stack of open tags remembers
 * the style in force before each one, which lets TryClose undo a tag even when tags overlap.
 * ReadPlain gives the whole text a single style and also serves strings without tags.
 */
using System.Globalization;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Ui;

/// <summary>
/// Parses the tags of rich labels: b, u, color, size (in percent), sprite, link and br. Unknown and malformed tags are shown as
/// text.
/// </summary>
public static class Markup
{
    /// <summary>An escaped opening bracket. It is a Unicode noncharacter, so it never occurs in real text.</summary>
    internal const char EscapedBracket = '\uFDD0';

    /// <summary>
    /// The tags that stay open until closed. Line breaks and sprites take effect at once, so they
    /// have no entry here.
    /// </summary>
    private enum Tag
    {
        Bold,
        Underline,
        Color,
        Size,
        Link,
    }

    /// <summary>Escapes untrusted text, such as player names, for a rich label: it displays the same but cannot open a tag.</summary>
    public static string Escape(string text) => text.Replace('<', EscapedBracket);

    /// <summary>Reads text without parsing tags; only unescapes brackets.</summary>
    internal static void ReadPlain(string text, FontStyles flags, StyledText into)
    {
        into.Clear();
        // Scale 1, no colour of its own, and -1 for no link.
        into.Append(text, new TextRunStyle(flags, 1, null, -1));
    }

    internal static void Read(string text, FontStyles flags, StyledText into)
    {
        if (!text.Contains('<'))
        {
            ReadPlain(text, flags, into);
            return;
        }

        into.Clear();
        var plain = new TextRunStyle(flags, 1, null, -1);
        var style = plain;
        var open = new Stack<(Tag Tag, TextRunStyle Before)>();
        // Text from "shown" on has not been appended yet; "at" is where the search for the next
        // bracket resumes.
        var (shown, at) = (0, 0);
        while ((at = text.IndexOf('<', at)) >= 0)
        {
            var end = text.IndexOf('>', at);
            // With no closing bracket left, no later tag can be complete either, so the rest is
            // shown as text.
            if (end < 0) break;
            var before = text.AsSpan(shown, at - shown);
            var next = style;
            if (!ReadTag(text.AsSpan(at + 1, end - at - 1), before, ref next, open, into))
            {
                // Steps over this bracket only, since a valid tag may start inside the refused
                // one. In "a<<b>c", "<b" is refused, then "b" is accepted with "a<" as the text
                // before it, and c is bold.
                at++;
                continue;
            }

            style = next;
            shown = at = end + 1;
        }

        // Tags that were never closed apply up to the end of the text.
        into.Append(text.AsSpan(shown), style);
    }

    /// <summary>For a valid tag, appends the preceding text and applies the tag. Otherwise changes nothing and returns false.</summary>
    private static bool ReadTag(ReadOnlySpan<char> tag, ReadOnlySpan<char> before, ref TextRunStyle style,
        Stack<(Tag Tag, TextRunStyle Before)> open, StyledText into)
    {
        // The text before the tag still belongs to the old style, so it is appended with this copy
        // after the style has changed.
        var old = style;
        if (tag is "br" or "br/")
        {
            into.Append(before, old);
            into.Append("\n", old);
            return true;
        }

        if (tag.StartsWith("sprite "))
        {
            if (!TryValue(tag, "sprite name=", out var name) || name.IsEmpty) return false;
            into.Append(before, old);
            into.Append(Sprites.Get(name), old);
            return true;
        }

        if (tag.StartsWith("/"))
        {
            // Runs before anything is appended, because a closing tag with no open partner must
            // leave the output untouched.
            if (!TryClose(tag[1..], ref style, open)) return false;
            into.Append(before, old);
            return true;
        }

        Tag kind;
        // Each value replaces the outer one and is not combined with it: size=50% inside size=200%
        // gives scale 0.5, not 1. AddLink changes the output, so it is called only once the tag is
        // accepted.
        if (tag is "b") (kind, style) = (Tag.Bold, old with { Flags = old.Flags | FontStyles.Bold });
        else if (tag is "u") (kind, style) = (Tag.Underline, old with { Flags = old.Flags | FontStyles.Underline });
        else if (TryValue(tag, "color=", out var value) && TryColor(value, out var color))
            (kind, style) = (Tag.Color, old with { Color = color });
        else if (TryValue(tag, "size=", out value) && TryPercent(value, out var scale))
            (kind, style) = (Tag.Size, old with { Scale = scale });
        else if (TryValue(tag, "link=", out value))
            (kind, style) = (Tag.Link, old with { Link = into.AddLink(value.ToString()) });
        else return false;
        into.Append(before, old);
        open.Push((kind, old));
        return true;
    }

    /// <summary>Closes the innermost open tag of that name; tags opened inside it stay open.</summary>
    private static bool TryClose(ReadOnlySpan<char> name, ref TextRunStyle style, Stack<(Tag Tag, TextRunStyle Before)> open)
    {
        Tag? wanted = name switch
        {
            "b" => Tag.Bold,
            "u" => Tag.Underline,
            "color" => Tag.Color,
            "size" => Tag.Size,
            "link" => Tag.Link,
            _ => null,
        };
        if (wanted is null) return false;
        // Holds the tags popped on the way to the wanted one. Popping them again reverses the
        // order a second time, so they return to the open stack as they were.
        var inside = new Stack<(Tag Tag, TextRunStyle Before)>();
        while (open.TryPop(out var last))
        {
            if (last.Tag != wanted)
            {
                inside.Push(last);
                continue;
            }

            // Takes back only what this tag set. In "<b><u>x</b>y</u>z", x is bold and underlined,
            // y is only underlined, and z is plain.
            style = Without(last.Tag, style, last.Before);
            while (inside.TryPop(out var kept)) open.Push((kept.Tag, Without(last.Tag, kept.Before, last.Before)));
            return true;
        }

        while (inside.TryPop(out var kept)) open.Push(kept);
        // No such tag is open, so the closing tag ends up displayed as text.
        return false;
    }

    /// <summary>
    /// Restores one property from the earlier style instead of clearing it, so text stays bold
    /// after an inner b closes inside an outer one, or when the label itself is bold.
    /// </summary>
    private static TextRunStyle Without(Tag tag, in TextRunStyle style, in TextRunStyle before) => tag switch
    {
        Tag.Bold => style with { Flags = style.Flags & ~FontStyles.Bold | before.Flags & FontStyles.Bold },
        Tag.Underline => style with { Flags = style.Flags & ~FontStyles.Underline | before.Flags & FontStyles.Underline },
        Tag.Color => style with { Color = before.Color },
        Tag.Size => style with { Scale = before.Scale },
        _ => style with { Link = before.Link },
    };

    private static bool TryValue(ReadOnlySpan<char> tag, string start, out ReadOnlySpan<char> value)
    {
        value = default;
        if (!tag.StartsWith(start)) return false;
        value = tag[start.Length..];
        // Quotes are optional but must come as a pair; one left over makes the tag malformed. An
        // empty value passes, so callers that need one check for it.
        if (value.Length >= 2 && value[0] == '"' && value[^1] == '"') value = value[1..^1];
        return !value.Contains('"');
    }

    /// <summary>Also accepts the names of the project's palette.</summary>
    private static bool TryColor(ReadOnlySpan<char> value, out Color color) =>
        Color.TryParse(value, out color) || EngineHost.Running?.AssetStore.Colors.TryRead(value.ToString(), out color) == true;

    private static bool TryPercent(ReadOnlySpan<char> value, out float scale)
    {
        scale = 1;
        // The percent sign is required, and only digits and a decimal point may precede it, in the
        // same format for every system language.
        if (!value.EndsWith("%") ||
            !float.TryParse(value[..^1], NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var percent)) return false;
        scale = percent / 100;
        // "150%" gives 1.5 and "1000%" gives 10, the largest allowed; "0%" is refused.
        return scale is > 0 and <= 10;
    }
}
