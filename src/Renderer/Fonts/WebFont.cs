using System.Buffers.Binary;
using System.IO.Compression;

namespace Renderer;

/// <summary>Unpacks web fonts (WOFF). They have the tables of an ordinary font, each compressed separately.</summary>
static class WebFont
{
    const int HeaderSize = 44, EntrySize = 20, PlainHeaderSize = 12, PlainEntrySize = 16;

    public static byte[] Unpack(Stream stream)
    {
        var packed = new byte[stream.Length];
        stream.ReadExactly(packed);
        var count = BinaryPrimitives.ReadUInt16BigEndian(packed.AsSpan(12));
        var font = new byte[BinaryPrimitives.ReadInt32BigEndian(packed.AsSpan(16))];
        packed.AsSpan(4, 4).CopyTo(font);
        BinaryPrimitives.WriteUInt16BigEndian(font.AsSpan(4), count);
        var at = PlainHeaderSize + count * PlainEntrySize;
        for (var i = 0; i < count; i++)
        {
            var entry = packed.AsSpan(HeaderSize + i * EntrySize, EntrySize);
            var from = Number(entry, 4);
            var size = Number(entry, 8);
            var length = Number(entry, 12);
            if (size == length) packed.AsSpan(from, size).CopyTo(font.AsSpan(at));
            else Inflate(packed, from, size, font.AsSpan(at, length));
            var plain = font.AsSpan(PlainHeaderSize + i * PlainEntrySize, PlainEntrySize);
            entry[..4].CopyTo(plain);
            entry[16..].CopyTo(plain[4..]);
            BinaryPrimitives.WriteInt32BigEndian(plain[8..], at);
            BinaryPrimitives.WriteInt32BigEndian(plain[12..], length);
            at += (length + 3) & ~3;
        }
        return font;
    }

    static int Number(ReadOnlySpan<byte> entry, int at) => BinaryPrimitives.ReadInt32BigEndian(entry[at..]);

    static void Inflate(byte[] packed, int from, int size, Span<byte> table)
    {
        using var stream = new ZLibStream(new MemoryStream(packed, from, size), CompressionMode.Decompress);
        stream.ReadExactly(table);
    }
}
