using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Renderer;

/// <summary>
/// Plays the sounds of a world. Calls to the system's sound server can block, so they run on a separate thread. Without a device, the game continues
/// silently. Samples are generated in advance, so that garbage collection does not interrupt the sound.
/// </summary>
public sealed unsafe class AudioOutput : IDisposable
{
    /// <summary>
    /// The factor by which all sound is amplified. Songs are mixed so far below the maximum that there is still headroom for sound effects.
    /// </summary>
    public const float Gain = 1.4f;

    /// <summary>The queue lasts 100 ms, longer than any garbage collection, but the sound of a click still seems immediate.</summary>
    const int SamplesPerBuffer = SoundClip.SampleRate / 50, QueuedSamples = SoundClip.SampleRate / 10;

    const int BytesPerSample = 2 * sizeof(float);

    /// <summary>The number of generated sound buffers between two checks for an audio device. This results in one check per second.</summary>
    const int DeviceCheckInterval = SoundClip.SampleRate / SamplesPerBuffer;

    /// <summary>The time between two attempts to open a device.</summary>
    static readonly TimeSpan retryInterval = TimeSpan.FromSeconds(5);
    /// <summary>The maximum time for which the game waits for the sound thread when the thread starts or ends.</summary>
    static readonly TimeSpan maxWait = TimeSpan.FromSeconds(2);

    readonly World world;
    readonly SoundStage stage;
    readonly ManualResetEventSlim hasTried = new(), isEnding = new();
    readonly Thread thread;

    volatile Mixer? mixer;

    public AudioOutput(World world)
    {
        (this.world, stage) = (world, world.Service<SoundStage>());
        thread = new Thread(Run) { IsBackground = true, Name = "sound", Priority = ThreadPriority.Highest };
        thread.Start();
        hasTried.Wait(maxWait);
        stage.HasAudioDevice = mixer is not null;
        if (mixer is null) Log.Warning("There is no sound device; the game continues without sound");
        world.Draw += UpdateMixer;
    }

    public bool IsMuted { get; set; }

    void UpdateMixer()
    {
        // Reports whether there is a device. Without one, no samples are generated, since generating a song takes seconds and 18 MB of memory.
        stage.HasAudioDevice = mixer is not null;
        if (mixer is not { } used) return;
        used.Volume = IsMuted ? 0 : Gain;
        used.Update(world);
    }

    void Run()
    {
        // Without a sound card, only tries sound servers, since the system's audio library would print errors at each attempt.
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd")) SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pipewire,pulseaudio");
        while (!isEnding.IsSet)
        {
            var hasStarted = AudioSystem.Start();
            if (hasStarted) Play();
            hasTried.Set();
            if (hasStarted) AudioSystem.Stop(isEnding);
            isEnding.Wait(retryInterval);
        }
    }

    /// <summary>Plays until the game ends or the device is lost.</summary>
    void Play()
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = SoundClip.SampleRate };
        var stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, null, 0);
        if (stream is null) return;
        var made = new Mixer { Volume = Gain };
        mixer = made;
        hasTried.Set();
        SDL_ResumeAudioStreamDevice(stream);
        Feed(stream, made);
        mixer = null;
        SDL_DestroyAudioStream(stream);
    }

    void Feed(SDL_AudioStream* stream, Mixer from)
    {
        var stereo = new float[SamplesPerBuffer * 2];
        var previous = Stopwatch.GetTimestamp();
        var devices = DevicesLike(stream);
        for (var parts = 0; !isEnding.IsSet;)
        {
            if (SDL_GetAudioStreamQueued(stream) > (QueuedSamples - SamplesPerBuffer) * BytesPerSample)
            {
                // Gives up if SDL accepts no samples for a while. After a restart of the sound server, SDL may wait for the old one forever.
                if (Stopwatch.GetElapsedTime(previous) > retryInterval) return;
                Thread.Sleep(2);
                continue;
            }
            if (++parts % DeviceCheckInterval == 0)
            {
                var found = DevicesLike(stream);
                if (found.Count == 0 || (found.Name == devices.Name && found.Count < devices.Count)) return;
                devices = found;
            }
            previous = Stopwatch.GetTimestamp();
            from.Read(stereo);
            fixed (float* samples = stereo) SDL_PutAudioStreamData(stream, (nint)samples, stereo.Length * sizeof(float));
        }
    }

    /// <summary>
    /// Returns the name of the device that plays the sound, and how many devices have it. After a restart of the sound server, SDL no longer finds that
    /// device, though it may still find others. It then discards all samples.
    /// </summary>
    static (string Name, int Count) DevicesLike(SDL_AudioStream* stream)
    {
        var name = SDL_GetAudioDeviceName(SDL_GetAudioStreamDevice(stream)) ?? "";
        using var devices = SDL_GetAudioPlaybackDevices();
        var count = 0;
        for (var i = 0; i < devices?.Count; i++)
        {
            if (SDL_GetAudioDeviceName(devices[i]) == name) count++;
        }
        return (name, count);
    }

    public void Dispose()
    {
        world.Draw -= UpdateMixer;
        isEnding.Set();
        // Only waits for a limited time, because the sound server may hang. The system closes the device when the process ends.
        thread.Join(maxWait);
    }
}
