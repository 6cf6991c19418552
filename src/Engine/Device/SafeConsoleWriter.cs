using System.Text;

namespace Engine;

/// <summary>
/// A console writer that never stops the program. Drops text if the terminal has been closed, or if the output is redirected to a full disk or to a
/// program that hangs.
/// </summary>
public sealed class SafeConsoleWriter(TextWriter terminal) : TextWriter
{
    static readonly TimeSpan timeout = TimeSpan.FromSeconds(2);

    Task currentWrite = Task.CompletedTask;

    public override Encoding Encoding => terminal.Encoding;

    public override void Write(char letter) => Write([letter]);
    public override void Write(char[] letters, int index, int count) => Write(letters.AsSpan(index, count));
    public override void Write(string? text) => Write(text.AsSpan());
    public override void WriteLine(string? text) => Write(text + NewLine);

    public override void Write(ReadOnlySpan<char> text)
    {
        if (!currentWrite.IsCompleted) return;
        var copy = text.ToString();
        currentWrite = Task.Factory.StartNew(() => WriteToTerminal(copy), CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);
        currentWrite.Wait(timeout);
    }

    void WriteToTerminal(string text)
    {
        try
        {
            terminal.Write(text);
        }
        catch (IOException)
        {
            // Drops the text, since the terminal has been closed.
        }
    }
}
