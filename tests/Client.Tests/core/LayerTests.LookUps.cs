using System.Text.RegularExpressions;

namespace Client.Tests.Core;

public partial class LayerTests
{
    [GeneratedRegex(@"\.Find\(\$""\{[^{}""]*\}""\)")]
    private static partial Regex LookUpByText();

    /// <summary>
    /// Rows must be looked up by number, with FindById. Looking them up by text creates a string each time, which slows down scrolling lists.
    /// </summary>
    [Fact]
    public void Rows_are_looked_up_by_number()
    {
        var top = Path.Combine(SourceTree.Top, "src");
        Assert.Empty(from file in Directory.EnumerateFiles(top, "*.cs", SearchOption.AllDirectories)
                     from match in LookUpByText().Matches(File.ReadAllText(file))
                     select $"{Path.GetRelativePath(top, file)}: {match.Value}");
    }
}
