using System.Buffers.Binary;

namespace Engine;

/// <summary>Reads recorded sounds: WAV files with uncompressed 16-bit samples.</summary>
public static class WaveFile
{
    const int PcmFormat = 1;
    const int HeaderLength = 12, ChunkHeaderLength = 8;

    /// <summary>Returns null if the file has another format.</summary>
    public static SoundClip? Read(string name, ReadOnlySpan<byte> file)
    {
        if (file.Length < HeaderLength || !file[..4].SequenceEqual("RIFF"u8) || !file[8..12].SequenceEqual("WAVE"u8)) return null;
        var (channels, rate) = (0, 0);
        for (var at = HeaderLength; at + ChunkHeaderLength <= file.Length;)
        {
            var kind = file.Slice(at, 4);
            var size = BinaryPrimitives.ReadUInt32LittleEndian(file[(at + 4)..]);
            var rest = file[(at + ChunkHeaderLength)..];
            var chunk = rest[..(int)Math.Min(size, (uint)rest.Length)];
            if (kind.SequenceEqual("fmt "u8))
            {
                if (chunk.Length < 16 || BinaryPrimitives.ReadInt16LittleEndian(chunk) != PcmFormat || BinaryPrimitives.ReadInt16LittleEndian(chunk[14..]) != 16)
                    return null;
                (channels, rate) = (BinaryPrimitives.ReadInt16LittleEndian(chunk[2..]), BinaryPrimitives.ReadInt32LittleEndian(chunk[4..]));
            }
            else if (kind.SequenceEqual("data"u8)) return CreateClip(name, chunk, channels, rate);
            // Skips the padding byte after a chunk of odd length, since chunks start at even positions.
            at += ChunkHeaderLength + chunk.Length + (chunk.Length & 1);
        }
        return null;
    }

    static SoundClip? CreateClip(string name, ReadOnlySpan<byte> data, int channels, int rate)
    {
        if (channels is not (1 or 2) || rate is < 1000 or > 200_000 || data.Length < 2 * channels) return null;
        var frames = data.Length / 2 / channels;
        var samples = new short[(int)((long)frames * SoundClip.SampleRate / rate) * channels];
        for (var i = 0; i < samples.Length; i++)
        {
            var frame = Math.Min((int)((long)(i / channels) * rate / SoundClip.SampleRate), frames - 1);
            samples[i] = BinaryPrimitives.ReadInt16LittleEndian(data[((frame * channels + i % channels) * 2)..]);
        }
        return new SoundClip(name, frames / (float)rate, channels, () => samples);
    }
}
