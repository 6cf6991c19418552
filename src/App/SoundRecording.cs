using System.Buffers.Binary;
using Engine;
using Renderer;

namespace App;

/// <summary>
/// Saves the game's sound as a WAV file. Each frame of the game adds the same length of sound, so the speed of the machine does not affect the
/// recording.
/// </summary>
sealed class SoundRecording : IDisposable
{
    const int HeaderSize = 44, Channels = 2, SampleSize = sizeof(short);

    readonly World world;
    readonly FileStream file;
    readonly Mixer mixer = new() { Volume = AudioOutput.Gain };
    readonly float[] stereo = new float[SoundClip.SampleRate / Clock.FramesPerSecond * Channels];
    readonly byte[] samples;

    public SoundRecording(string path, World world)
    {
        this.world = world;
        samples = new byte[stereo.Length * SampleSize];
        file = File.Create(path);
        file.Write(new byte[HeaderSize]);
        world.Draw += Record;
    }

    void Record()
    {
        mixer.Update(world);
        // Waits until the samples of all songs are ready. Recorded frames take almost no real time, so a song whose samples are still being prepared
        // would start too late in the recording.
        foreach (var source in world.Service<SoundStage>().Sources)
        {
            if (source is { IsPlaying: true, Clip: { } clip }) _ = clip.Samples;
        }
        mixer.Read(stereo);
        for (var i = 0; i < stereo.Length; i++) BinaryPrimitives.WriteInt16LittleEndian(samples.AsSpan(i * SampleSize), (short)(stereo[i] * short.MaxValue));
        file.Write(samples);
    }

    public void Dispose()
    {
        world.Draw -= Record;
        var length = (int)file.Length - HeaderSize;
        using var header = new BinaryWriter(file);
        file.Position = 0;
        header.Write("RIFF"u8);
        header.Write(length + HeaderSize - 8);
        header.Write("WAVEfmt "u8);
        header.Write(16);
        header.Write((short)1);
        header.Write((short)Channels);
        header.Write(SoundClip.SampleRate);
        header.Write(SoundClip.SampleRate * Channels * SampleSize);
        header.Write((short)(Channels * SampleSize));
        header.Write((short)(SampleSize * 8));
        header.Write("data"u8);
        header.Write(length);
    }
}
