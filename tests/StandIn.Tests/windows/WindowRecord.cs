using Client.Tests;

namespace StandIn.Tests;

/// <summary>A folder with a text file for each window. "./test --accept" updates the files after an intended change.</summary>
sealed class WindowRecord(string name)
{
    readonly string folder = Path.Combine(SourceTree.Top, "tests/StandIn.Tests/windows", name);

    /// <param name="texts">The current text of each window.</param>
    /// <param name="isIncluded">Whether the test covers a window. Files of other windows are ignored.</param>
    public void Compare(Dictionary<string, string> texts, Func<string, bool> isIncluded)
    {
        if (Environment.GetEnvironmentVariable("ACCEPT_TEXTS") is not null) Save(texts, isIncluded);
        var files = Files(isIncluded).ToDictionary(static file => Path.GetFileNameWithoutExtension(file), static file => File.ReadAllText(file).ReplaceLineEndings("\n"));
        string[] changes = [.. texts.Keys.Union(files.Keys).Order().SelectMany(window => Changes(window, files.GetValueOrDefault(window, ""), texts.GetValueOrDefault(window, "")))];
        Assert.True(changes.Length == 0, "The windows have changed. Run \"./test --accept\" if this is intended:\n" + string.Join('\n', changes));
    }

    IEnumerable<string> Files(Func<string, bool> isIncluded) => Directory.GetFiles(folder).Where(file => isIncluded(Path.GetFileNameWithoutExtension(file)));

    void Save(Dictionary<string, string> texts, Func<string, bool> isIncluded)
    {
        Directory.CreateDirectory(folder);
        foreach (var file in Files(isIncluded)) File.Delete(file);
        foreach (var (window, text) in texts.Where(static window => window.Value.Length > 0)) File.WriteAllText(Path.Combine(folder, $"{window}.txt"), text);
    }

    static IEnumerable<string> Changes(string window, string before, string now)
    {
        var (old, current) = (before.Split('\n'), now.Split('\n'));
        if (before != now) yield return $"{window}:";
        foreach (var line in old.Except(current)) yield return $"- {line}";
        foreach (var line in current.Except(old)) yield return $"+ {line}";
    }
}
