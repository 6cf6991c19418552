using Engine;
using SDL;
using static SDL.SDL3;

namespace Renderer;

/// <summary>
/// Plays what a world's sources play. Everything that the sound server may hold up happens on a thread of its own, and the game
/// goes on silently without a device. Samples are made ahead, so that cleaning up memory interrupts no sound.
/// </summary>
public sealed unsafe class AudioOutput : IDisposable
{
    /// <summary>Songs lie well below what a device can do, so that sounds have room above them.</summary>
    public const float Loudness = 1.4f;

    /// <summary>Samples that are made at once, and how many wait to be played: 100 ms outlast the longest clean-up, and a touch is still heard soon.</summary>
    const int Part = SoundClip.Rate / 50, Ahead = SoundClip.Rate / 10;

    const int BytesPerSample = 2 * sizeof(float);

    /// <summary>Parts between two looks whether there still is a device: one second.</summary>
    const int LookEvery = SoundClip.Rate / Part;

    /// <summary>The time between two looks for a device, and how long the game waits for one when it starts and when it ends.</summary>
    static readonly TimeSpan pause = TimeSpan.FromSeconds(5), courtesy = TimeSpan.FromSeconds(2);

    readonly World world;
    readonly SoundStage stage;
    readonly ManualResetEventSlim hasTried = new(), isEnding = new();
    readonly Thread thread;

    /// <summary>Null while there is no device.</summary>
    volatile Mixer? mixer;

    public AudioOutput(World world)
    {
        (this.world, stage) = (world, world.Service<SoundStage>());
        thread = new Thread(Run) { IsBackground = true, Name = "sound", Priority = ThreadPriority.Highest };
        thread.Start();
        hasTried.Wait(courtesy);
        stage.IsHeard = mixer is not null;
        if (mixer is null) Log.Warning("There is no sound device; the game goes on silently");
        world.Draw += Follow;
    }

    void Follow()
    {
        // Without a device nobody makes samples: songs take seconds to make, and 18 MB each.
        stage.IsHeard = mixer is not null;
        mixer?.Update(world);
    }

    void Run()
    {
        // Without a sound card, each try would print the complaints of the system's own library.
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd")) SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pipewire,pulseaudio");
        while (!isEnding.IsSet)
        {
            if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            {
                Play();
                SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            }
            hasTried.Set();
            isEnding.Wait(pause);
        }
    }

    /// <summary>Plays until the game ends or the device is lost.</summary>
    void Play()
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = SoundClip.Rate };
        var stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, null, 0);
        if (stream is null) return;
        var made = new Mixer { Volume = Loudness };
        mixer = made;
        hasTried.Set();
        SDL_ResumeAudioStreamDevice(stream);
        Feed(stream, made);
        mixer = null;
        SDL_DestroyAudioStream(stream);
    }

    void Feed(SDL_AudioStream* stream, Mixer from)
    {
        var stereo = new float[Part * 2];
        for (var parts = 0; !isEnding.IsSet;)
        {
            // A sound server that hangs takes nothing, and goes on by itself later.
            if (SDL_GetAudioStreamQueued(stream) > (Ahead - Part) * BytesPerSample)
            {
                Thread.Sleep(2);
                continue;
            }
            if (++parts % LookEvery == 0 && !HasDevice()) return;
            from.Read(stereo);
            fixed (float* samples = stereo) SDL_PutAudioStreamData(stream, (nint)samples, stereo.Length * sizeof(float));
        }
    }

    /// <summary>Whether any device is left. SDL moves to another one by itself, but does not find a sound server that was restarted.</summary>
    static bool HasDevice()
    {
        using var devices = SDL_GetAudioPlaybackDevices();
        return devices is { Count: > 0 };
    }

    public void Dispose()
    {
        world.Draw -= Follow;
        isEnding.Set();
        // A sound server that hangs holds nobody back: the system takes the device away with the program.
        thread.Join(courtesy);
    }
}
