using System.Text;

namespace Client;

/// <summary>An asset that is a text file: a script, a data table.</summary>
public sealed record TextAsset(string Name, byte[] Bytes)
{
    string? text;

    public string Text => text ??= Read();

    string Read()
    {
        using var reader = new StreamReader(new MemoryStream(Bytes), Encoding.UTF8);
        return reader.ReadToEnd();
    }
}
