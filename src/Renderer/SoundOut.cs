using System.Net.Sockets;
using Engine;
using Raylib_cs;

namespace Renderer;

/// <summary>
/// Lets the loudspeakers play what a world's sources play. Without a sound device the game goes on silently until there is
/// one; a device that has stopped asking for samples is lost, and the next one takes its place. Samples are made ahead, and the
/// library's own code hands them to the device: it does not wait while the memory is cleaned up.
/// </summary>
public sealed unsafe class SoundOut : IDisposable
{
    /// <summary>Frames without a question, after which a device is lost. Frames that a sleeping machine does not have do not count.</summary>
    const int Patience = 3 * Clock.FramesPerSecond;

    /// <summary>Frames between two looks for a device where there is none.</summary>
    const int Pause = 5 * Clock.FramesPerSecond;

    /// <summary>Songs lie well below what a device can do, so that sounds have room above them.</summary>
    public const float Loudness = 1.4f;

    /// <summary>What the library leaves of both sides of a sound that comes from the middle.</summary>
    const float MiddleShare = 0.6875f;

    /// <summary>
    /// Samples of each of the two parts that take turns: one plays while the other is made. At 50 ms they outlast the longest
    /// clean-up, and a touch is still heard within a tenth of a second.
    /// </summary>
    const int Part = SoundClip.Rate / 20;

    /// <summary>Milliseconds between two looks whether a part has been played.</summary>
    const int Nap = 2;

    readonly World world;
    /// <summary>Each device has its own, which takes up what plays by then.</summary>
    Mixer? mixer;
    AudioStream stream;
    Thread? feeder;
    volatile bool isOpen;

    /// <summary>Frames since the device last asked.</summary>
    volatile int unasked;

    public SoundOut(World world)
    {
        this.world = world;
        Open();
        if (!isOpen) Log.Warning("There is no sound device; the game goes on silently");
        world.Draw += Follow;
    }

    void Open()
    {
        unasked = 0;
        if (HasDevice())
        {
            Raylib.InitAudioDevice();
            isOpen = Raylib.IsAudioDeviceReady();
        }
        world.Service<SoundStage>().IsHeard = isOpen;
        if (!isOpen) return;
        mixer = new Mixer { Volume = Loudness };
        Raylib.SetAudioStreamBufferSizeDefault(Part);
        stream = Raylib.LoadAudioStream(SoundClip.Rate, 32, 2);
        Raylib.SetAudioStreamVolume(stream, 1 / MiddleShare);
        Raylib.PlayAudioStream(stream);
        feeder = new Thread(Feed) { IsBackground = true, Name = "sound", Priority = ThreadPriority.Highest };
        feeder.Start();
    }

    void Feed()
    {
        var stereo = new float[Part * 2];
        while (isOpen)
        {
            if (!Raylib.IsAudioStreamProcessed(stream))
            {
                Thread.Sleep(Nap);
                continue;
            }
            unasked = 0;
            mixer!.Read(stereo);
            fixed (float* samples = stereo) Raylib.UpdateAudioStream(stream, samples, Part);
        }
    }

    void Close()
    {
        if (!isOpen) return;
        isOpen = false;
        feeder?.Join();
        Raylib.UnloadAudioStream(stream);
        // A sound server that is gone never answers, and the farewell to it would wait for ever.
        if (unasked < Patience || !IsServed) Raylib.CloseAudioDevice();
    }

    void Follow()
    {
        // Whoever hears nothing needs no samples: songs take seconds to make, and 18 MB each.
        if (isOpen) mixer!.Update(world);
        if (++unasked < (isOpen ? Patience : Pause)) return;
        if (isOpen) Log.Warning("The sound device is gone; the game looks for another one");
        Close();
        Open();
    }

    /// <summary>Where there is surely none, asking for it would only fill the log with the system's own complaints.</summary>
    static bool HasDevice() => !OperatingSystem.IsLinux() || IsServed && Answers()
        || Directory.Exists("/dev/snd") && Directory.EnumerateFileSystemEntries("/dev/snd", "pcm*p").Any();

    /// <summary>On Linux most systems have a server between programs and the device.</summary>
    static bool IsServed => OperatingSystem.IsLinux() && (Environment.GetEnvironmentVariable("PULSE_SERVER") is not null || File.Exists(ServerSocket));

    static string ServerSocket => Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "", "pulse", "native");

    /// <summary>The socket of a server that was killed is still there.</summary>
    static bool Answers()
    {
        if (Environment.GetEnvironmentVariable("PULSE_SERVER") is not null) return true;
        try
        {
            using var call = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
            call.Connect(new UnixDomainSocketEndPoint(ServerSocket));
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }

    public void Dispose()
    {
        world.Draw -= Follow;
        Close();
    }
}
