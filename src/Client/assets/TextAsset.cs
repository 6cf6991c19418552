using System.Text;

namespace Client;

/// <summary>A text file as an asset, such as a script or a data table.</summary>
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
