using System.Collections.Generic;
using System.Text.RegularExpressions;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Generators;

internal readonly struct Token(string text, Location location)
{
    public readonly string Text = text;
    public readonly Location Place = location;

    public override string ToString() => Text;
}

/// <summary>A line of a declaration file: its words, and the note after the "#".</summary>
internal sealed class Line(bool indented, List<Token> words, string note)
{
    public readonly bool IsIndented = indented;
    public readonly List<Token> Words = words;
    public readonly string Note = note;

    public Token First => Words[0];

    /// <summary>Splits a file into lines of words. Leaves out empty lines, and lines that only contain a note after a "#".</summary>
    public static IEnumerable<Line> Read(AdditionalText file, SourceText text)
    {
        foreach (var line in text.Lines)
        {
            var content = line.ToString();
            var noteAt = content.IndexOf('#');
            var words = new List<Token>();
            foreach (Match match in Regex.Matches(noteAt < 0 ? content : content.Substring(0, noteAt), @"\S+"))
                words.Add(new Token(match.Value, LocationOf(file, line, match)));
            if (words.Count == 0) continue;
            var note = noteAt < 0 ? "" : content.Substring(noteAt + 1).Trim();
            yield return new Line(char.IsWhiteSpace(content[0]), words, note);
        }
    }

    static Location LocationOf(AdditionalText file, TextLine line, Match match)
    {
        var from = new LinePosition(line.LineNumber, match.Index);
        var to = new LinePosition(line.LineNumber, match.Index + match.Length);
        return Location.Create(file.Path, new TextSpan(line.Start + match.Index, match.Length), new LinePositionSpan(from, to));
    }
}
