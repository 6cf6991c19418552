using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Client.Tests.Core;

/// <summary>Public methods without a caller must be deleted, or marked if scripts call them.</summary>
public sealed partial class UncalledMethodTests
{
    static readonly string[] topFolders = ["src", "tests", "bench", "content"], fileExtensions = [".cs", ".lua", ".txt", ".ui", ".node", ".msg", ".tbl"];

    [GeneratedRegex(@"^    (\[ForScripts\] )?public (?!override|abstract|event|delegate|const|class|enum|record|readonly|sealed|partial|required|implicit|explicit)[\w<>\[\],.?() ]+? (\w+)(?:<[\w, ]+>)?\(", RegexOptions.Multiline)]
    private static partial Regex Method();

    [GeneratedRegex(@"//[^\n]*")]
    private static partial Regex Comment();

    [Fact]
    public void Every_method_is_called_or_marked()
    {
        var folders = topFolders.Select(static top => Path.Combine(SourceTree.Top, top));
        var texts = folders.SelectMany(static folder => Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            .Where(static file => fileExtensions.Contains(Path.GetExtension(file)))
            .ToDictionary(static file => Path.GetRelativePath(SourceTree.Top, file).Replace('\\', '/'), static file => Comment().Replace(File.ReadAllText(file), ""));
        var named = CountWords(texts.Values);
        var wrong = from text in texts
                    where (text.Key.StartsWith("src/Client/", StringComparison.Ordinal) || text.Key.StartsWith("src/Shared/", StringComparison.Ordinal)) && text.Key.EndsWith(".cs", StringComparison.Ordinal)
                    from method in Method().Matches(text.Value)
                    let name = method.Groups[2].Value
                    let isMarked = method.Groups[1].Success
                    let isCalled = named[name] > 1 || name.StartsWith("recv_", StringComparison.Ordinal)
                    where isMarked == isCalled
                    select $"{text.Key}: {name} {(isCalled ? "is called and needs no [ForScripts]" : "is called by nobody: delete it, or mark it with [ForScripts]")}";
        var faults = string.Join("\n", wrong);
        Assert.True(faults.Length == 0, faults);
    }

    static Dictionary<string, int> CountWords(IEnumerable<string> texts)
    {
        Dictionary<string, int> counts = [];
        var lookup = counts.GetAlternateLookup<ReadOnlySpan<char>>();
        foreach (var text in texts)
        {
            for (int from = 0, at = 0; at <= text.Length; at++)
            {
                if (at < text.Length && (char.IsLetterOrDigit(text[at]) || text[at] == '_')) continue;
                if (at > from) CollectionsMarshal.GetValueRefOrAddDefault(lookup, text.AsSpan(from, at - from), out _)++;
                from = at + 1;
            }
        }
        return counts;
    }
}
