using System.Text;

namespace Engine;

/// <summary>
/// What the program says to its terminal may be lost, and the program goes on: the terminal may have been closed, or the disk be full on which the system
/// collects such lines. Nor does anybody wait for a program that was to read them and hangs.
/// </summary>
public sealed class LastingWriter(TextWriter terminal) : TextWriter
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(2);

    /// <summary>The last text, on its way.</summary>
    Task last = Task.CompletedTask;

    public override Encoding Encoding => terminal.Encoding;

    public override void Write(char letter) => Write([letter]);
    public override void Write(char[] letters, int index, int count) => Write(letters.AsSpan(index, count));
    public override void Write(string? text) => Write(text.AsSpan());
    public override void WriteLine(string? text) => Write(text + NewLine);

    public override void Write(ReadOnlySpan<char> text)
    {
        if (!last.IsCompleted) return;
        var told = text.ToString();
        last = Task.Factory.StartNew(() => Tell(told), CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);
        last.Wait(patience);
    }

    void Tell(string text)
    {
        try
        {
            terminal.Write(text);
        }
        catch (IOException)
        {
            // There is nobody to tell it to.
        }
    }
}
