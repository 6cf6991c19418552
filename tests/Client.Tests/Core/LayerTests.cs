/*
 * Reads the client's sources as text and checks two rules about them with regular expressions. One
 * test lists the calls that change files and allows a single place. The other gathers the type
 * names declared in feature folders and looks for them in the lower folders. Both first strip
 * comments and strings through Unread, so that only code counts.
 */
using System.Text.RegularExpressions;

namespace Client.Tests.Core;

/// <summary>The lower folders of the client serve every feature and so know none of them.</summary>
public partial class LayerTests
{
    static readonly string[] lower = ["core", "net", "data", "assets"];

    /// <summary>
    /// Matches a line comment or a string within one line. The leftmost match wins, so in "a//b"
    /// the quote comes first and the slashes do not start a comment.
    /// </summary>
    [GeneratedRegex(@"//.*|""(?:[^""\\\n]|\\.)*""")]
    private static partial Regex Unread();

    /// <summary>Of types that stand by themselves.</summary>
    [GeneratedRegex(@"^(?:(?:public|internal|static|sealed|abstract|partial|readonly|unsafe|ref) )*(?:class|struct|interface|enum|record(?: struct)?|delegate \S+) (\w+)", RegexOptions.Multiline)]
    private static partial Regex Declaration();

    /// <summary>Names that are no members, and the managers of a session.</summary>
    [GeneratedRegex(@"(?<![.\w])\w+|(?<=\bGlobal\.)\w+")]
    private static partial Regex Word();

    /// <summary>
    /// A line of two words, the field's name and then its type, with nothing else but space at the
    /// end.
    /// </summary>
    [GeneratedRegex(@"^(\w+) (\w+)\s*$", RegexOptions.Multiline)]
    private static partial Regex ManagerField();

    /// <summary>
    /// Calls and modes that write: File.WriteAllText matches, File.ReadAllText does not.
    /// </summary>
    [GeneratedRegex(@"\b(?:File\.(?:Write|Append|Delete|Move|Copy|Create|Replace|SetA|SetL)\w*|Directory\.(?:Create|Delete|Move)\w*|(?:FileMode|FileAccess)\.\w*[Ww]rite\w*|new StreamWriter)\b")]
    private static partial Regex Change();

    /// <summary>Scripts may replace whatever makes a path; only the engine's own check holds.</summary>
    [Fact]
    public void Files_are_changed_through_the_engine_alone()
    {
        var top = Path.Combine(SourceTree.Top, "src/Client");
        // The whole list is compared, so a new place fails the test, and so does the loss of the
        // one expected. Separators are turned to / so that the paths are alike on each platform.
        Assert.Equal(["assets/update/StagedContent.cs: FileAccess.ReadWrite"],
            from file in Directory.EnumerateFiles(top, "*.cs", SearchOption.AllDirectories)
            from match in Change().Matches(Unread().Replace(File.ReadAllText(file), ""))
            select $"{Path.GetRelativePath(top, file).Replace('\\', '/')}: {match.Value}");
    }

    [Fact]
    public void The_lower_folders_name_no_feature()
    {
        var top = Path.Combine(SourceTree.Top, "src/Client");
        // The lower folders come first, then the other folders but for build output. The first
        // part of the path then sorts each source: true for lower, false for feature.
        var sources = lower.Concat(Directory.GetDirectories(top).Select(Path.GetFileName).Except([.. lower, "bin", "obj"]))
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(top, folder!), "*.cs", SearchOption.AllDirectories))
            .Select(file => (Name: Path.GetRelativePath(top, file).Replace('\\', '/'), Text: Unread().Replace(File.ReadAllText(file), "")))
            .ToLookup(source => lower.Contains(source.Name.Split('/')[0]));
        // A class may have a part of its own in a feature's folder.
        var known = sources[true].SelectMany(Types).ToHashSet();
        var features = sources[false].SelectMany(Types).Except(known).ToHashSet();
        // Guards against a check that passes because nothing was found, such as after a change to
        // the pattern or the folders.
        Assert.Contains("GameStart", features);
        // A manager is reached as Global.name, without its type being written. The field's name is
        // therefore forbidden too when its type belongs to a feature.
        foreach (var field in ManagerField().Matches(File.ReadAllText(Path.Combine(top, "start/entry/managers.txt"))).Cast<Match>())
            if (features.Contains(field.Groups[2].Value)) features.Add(field.Groups[1].Value);

        // Each name is reported once per source, as file and word.
        Assert.Empty(from source in sources[true] from word in Words(source.Text).Distinct() where features.Contains(word) select $"{source.Name}: {word}");

        static IEnumerable<string> Types((string Name, string Text) source) => Declaration().Matches(source.Text).Select(match => match.Groups[1].Value);
        static IEnumerable<string> Words(string text) => Word().Matches(text).Select(match => match.Value);
    }
}
