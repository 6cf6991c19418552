namespace Client;

/// <summary>
/// The range of a list's lines that currently have cells. Also stores the range for which the cells were last filled, so that only new lines have to
/// be filled.
/// </summary>
struct LineRange
{
    int filledFirst, filledLast;

    public int First { get; private set; }
    public int Last { get; private set; }

    /// <summary>Whether the range has changed since the cells were last filled.</summary>
    public readonly bool IsStale => (First, Last) != (filledFirst, filledLast);

    /// <summary>Moves the range to the lines in view.</summary>
    /// <param name="first">The first line in view.</param>
    /// <param name="shown">The number of lines that have cells.</param>
    /// <param name="count">The number of all lines.</param>
    public void Move(int first, int shown, int count)
    {
        First = Math.Max(0, Math.Min(first, count - shown));
        Last = Math.Max(First, Math.Min(first + shown, count) - 1);
    }

    public readonly bool IsNew(int line) => line < filledFirst || line > filledLast;

    public void SetFilled() => (filledFirst, filledLast) = (First, Last);
}
