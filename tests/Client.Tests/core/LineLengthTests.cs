namespace Client.Tests.Core;

public sealed class LineLengthTests
{
    const int MaxLength = 200;

    /// <summary>
    /// Limits the line length of the source code, so that reviewers need not scroll sideways. Table data and tests may have longer lines.
    /// </summary>
    [Fact]
    public void Lines_of_the_sources_fit_on_a_screen()
    {
        var wrong = from file in Directory.EnumerateFiles(Path.Combine(SourceTree.Top, "src"), "*.cs", SearchOption.AllDirectories)
                    from line in File.ReadLines(file).Index()
                    where line.Item.Length > MaxLength
                    select $"{Path.GetRelativePath(SourceTree.Top, file)}:{line.Index + 1}";
        var faults = string.Join("\n", wrong);
        Assert.True(faults.Length == 0, faults);
    }
}
