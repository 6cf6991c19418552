namespace Engine;

/// <summary>The files of the folder content/ that are embedded in the engine's assembly, so that tests and tools do not need this folder.</summary>
public static class EmbeddedContent
{
    public static string Text(string path) => new StreamReader(Open(path)).ReadToEnd();

    public static Stream Open(string path) =>
        typeof(EmbeddedContent).Assembly.GetManifestResourceStream(path) ?? throw new FileNotFoundException($"{path} is missing", path);

    /// <summary>Returns the sorted paths below a folder such as "content/motion/".</summary>
    public static string[] Below(string folder) =>
        [.. typeof(EmbeddedContent).Assembly.GetManifestResourceNames()
            .Where(n => n.StartsWith(folder, StringComparison.Ordinal))
            .Order(StringComparer.Ordinal)];

    /// <summary>Reads a node file. Errors are logged, and the valid lines are still used.</summary>
    public static T Read<T>(string path, Func<NodeFile, T> read)
    {
        var faults = new Diagnostics();
        var result = read(NodeFile.Parse(Text(path), path, faults));
        faults.Log();
        return result;
    }
}
