using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine;
using Raylib_cs;

namespace Renderer;

/// <summary>
/// Lets the loudspeakers play what a world's sources play. Without a sound device it does nothing, and the game goes on.
/// </summary>
public sealed unsafe class SoundOut : IDisposable
{
    /// <summary>The device asks through a plain function, which can serve one output at a time.</summary>
    static Mixer? heard;

    /// <summary>When the device last asked for samples. One that is gone asks no more, and closing it would wait for ever.</summary>
    static long asked;

    const int Patience = 3000;

    readonly Mixer mixer = new();
    readonly World world;
    bool open;
    long tried;

    public SoundOut(World world)
    {
        this.world = world;
        Open();
        if (!open) Log.Warning("There is no sound device; the game goes on silently");
        world.Draw += Follow;
    }

    void Open()
    {
        tried = asked = Environment.TickCount64;
        open = false;
        if (!MayHaveDevice()) return;
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady()) return;
        heard = mixer;
        var stream = Raylib.LoadAudioStream(SoundClip.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.PlayAudioStream(stream);
        open = true;
    }

    static bool IsLost => Environment.TickCount64 - asked > Patience;

    /// <summary>Where there is surely none, asking for it would only fill the log with the system's own complaints.</summary>
    static bool MayHaveDevice()
    {
        if (!OperatingSystem.IsLinux()) return true;
        var runtime = Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "";
        return Environment.GetEnvironmentVariable("PULSE_SERVER") is not null
            || File.Exists(Path.Combine(runtime, "pulse", "native"))
            || Directory.Exists("/dev/snd") && Directory.EnumerateFileSystemEntries("/dev/snd", "pcm*p").Any();
    }

    void Follow()
    {
        mixer.Update(world);
        if ((!open || IsLost) && Environment.TickCount64 - tried > Patience) Open();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(void* buffer, uint frames)
    {
        asked = Environment.TickCount64;
        var stereo = new Span<float>(buffer, (int)frames * 2);
        if (heard is { } mixer) mixer.Read(stereo);
        else stereo.Clear();
    }

    public void Dispose()
    {
        world.Draw -= Follow;
        heard = null;
        if (open && !IsLost) Raylib.CloseAudioDevice();
    }
}
