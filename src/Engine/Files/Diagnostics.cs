namespace Engine;

/// <summary>An error in one of the game's own files. Rows and columns count from 1.</summary>
public readonly record struct Diagnostic(string File, int Row, int Column, string Message)
{
    public override string ToString() => $"{File}:{Row}:{Column}: {Message}";
}

/// <summary>Collects the errors of one or more files, so that one run shows them all.</summary>
public sealed class Diagnostics
{
    readonly List<Diagnostic> list = [];

    public IReadOnlyList<Diagnostic> All => list;

    public void Add(string file, int row, int column, string message)
    {
        var fault = new Diagnostic(file, row, column, message);
        if (!list.Contains(fault)) list.Add(fault);
    }

    public void Log()
    {
        foreach (var fault in list) Engine.Log.Error(fault.ToString());
    }

    public override string ToString() => string.Join('\n', list);
}
