using System.Text;

namespace Engine;

/// <summary>
/// What the program says to its terminal may be lost, and the program goes on: the terminal may have been closed, or the disk be full on which the system
/// collects such lines.
/// </summary>
public sealed class LastingWriter(TextWriter terminal) : TextWriter
{
    public override Encoding Encoding => terminal.Encoding;

    public override void Write(char letter) => Write([letter]);
    public override void Write(char[] letters, int index, int count) => Write(letters.AsSpan(index, count));
    public override void Write(string? text) => Write(text.AsSpan());
    public override void WriteLine(string? text) => Write(text + NewLine);

    public override void Write(ReadOnlySpan<char> text)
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
