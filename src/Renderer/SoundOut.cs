using System.Buffers.Binary;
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

    /// <summary>How long the game waits for a device when it starts and when it ends.</summary>
    static readonly TimeSpan courtesy = TimeSpan.FromSeconds(2);

    readonly World world;
    readonly SoundStage stage;
    /// <summary>Each device has its own, which takes up what plays by then.</summary>
    Mixer? mixer;
    AudioStream stream;
    Thread? feeder;
    volatile bool isOpen;

    /// <summary>A device was left without a farewell. The library has room for one only: to close the next would take away what the first one's thread still uses.</summary>
    bool hasLeftOne;

    /// <summary>Devices are opened and closed on a thread of their own: a sound server that hangs takes the call and never answers.</summary>
    Task work;

    /// <summary>Frames since the device last asked.</summary>
    volatile int unasked;

    public SoundOut(World world)
    {
        (this.world, stage) = (world, world.Service<SoundStage>());
        work = Begin(Open);
        work.Wait(courtesy);
        stage.IsHeard = isOpen;
        if (!isOpen) Log.Warning("There is no sound device; the game goes on silently");
        world.Draw += Follow;
    }

    static Task Begin(Action action) => Task.Factory.StartNew(action, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);

    void Open()
    {
        unasked = 0;
        if (!HasDevice()) return;
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady()) return;
        mixer = new Mixer { Volume = Loudness };
        Raylib.SetAudioStreamBufferSizeDefault(Part);
        stream = Raylib.LoadAudioStream(SoundClip.Rate, 32, 2);
        Raylib.SetAudioStreamVolume(stream, 1 / MiddleShare);
        Raylib.PlayAudioStream(stream);
        isOpen = true;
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
        hasLeftOne |= unasked >= Patience && IsServed;
        if (!hasLeftOne) Raylib.CloseAudioDevice();
    }

    void Follow()
    {
        stage.IsHeard = isOpen;
        // Whoever hears nothing needs no samples: songs take seconds to make, and 18 MB each.
        if (isOpen) mixer!.Update(world);
        if (!work.IsCompleted || ++unasked < (isOpen ? Patience : Pause)) return;
        work = Begin(Renew);
    }

    /// <summary>A server that only hangs goes on with the same device once it is itself again, and would come upon another one in its place.</summary>
    void Renew()
    {
        if (isOpen && IsServed && Answers() == false)
        {
            unasked = 0;
            return;
        }
        if (isOpen) Log.Warning("The sound device is gone; the game looks for another one");
        Close();
        Open();
    }

    /// <summary>Where there is surely none, asking for it would only fill the log with the system's own complaints.</summary>
    static bool HasDevice() => !OperatingSystem.IsLinux() || IsServed && Answers() == true
        || Directory.Exists("/dev/snd") && Directory.EnumerateFileSystemEntries("/dev/snd", "pcm*p").Any();

    /// <summary>On Linux most systems have a server between programs and the device.</summary>
    static bool IsServed => OperatingSystem.IsLinux() && (Environment.GetEnvironmentVariable("PULSE_SERVER") is not null || File.Exists(ServerSocket));

    static string ServerSocket => Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "", "pulse", "native");

    /// <summary>Whether the server says anything; none where there is no server: the socket of one that was killed is still there.</summary>
    static bool? Answers()
    {
        const int patience = 1000;
        if (Environment.GetEnvironmentVariable("PULSE_SERVER") is not null) return true;
        try
        {
            using var call = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified) { SendTimeout = patience, ReceiveTimeout = patience };
            call.Connect(new UnixDomainSocketEndPoint(ServerSocket));
            call.Send(Greeting());
            return call.Poll(TimeSpan.FromMilliseconds(patience), SelectMode.SelectRead);
        }
        catch (SocketException e)
        {
            return e.SocketErrorCode == SocketError.TimedOut ? false : null;
        }
    }

    /// <summary>With this a client begins: a frame for no stream, with its command, its number, the version and a word that lets nobody in. Refusing it is an answer, too.</summary>
    static byte[] Greeting()
    {
        const int head = 20, word = 256;
        const byte number = (byte)'L', bytes = (byte)'x', command = 8, version = 13;
        byte[] content = [number, 0, 0, 0, command, number, 0, 0, 0, 0, number, 0, 0, 0, version, bytes, 0, 0, word >> 8, 0, .. new byte[word]];
        var frame = new byte[head + content.Length];
        BinaryPrimitives.WriteInt32BigEndian(frame, content.Length);
        BinaryPrimitives.WriteInt32BigEndian(frame.AsSpan(sizeof(int)), -1);
        content.CopyTo(frame, head);
        return frame;
    }

    public void Dispose()
    {
        world.Draw -= Follow;
        // Whoever does not answer by then holds nobody back: the system takes the device away with the program.
        if (work.Wait(courtesy)) Begin(Close).Wait(courtesy);
    }
}
