using System.Net.Sockets;
using System.Runtime.InteropServices;
using Engine;
using SDL;
using static SDL.SDL3;

namespace Renderer.Tests;

public sealed partial class AudioOutputTests
{
    /// <summary>
    /// Simulates a sound server that accepts every connection but never responds. Its address must be set with SetVariable: the sound library reads
    /// the native environment variables, and .NET only changes its own copy.
    /// </summary>
    [Fact]
    public void Unresponsive_sound_server_blocks_neither_the_game_nor_its_end()
    {
        const string folderVariable = "XDG_RUNTIME_DIR", address = "PULSE_SERVER";
        Assert.SkipUnless(OperatingSystem.IsLinux(), "This test simulates a sound server that only Linux has.");
        var (folder, before) = (Directory.CreateTempSubdirectory("sound"), Environment.GetEnvironmentVariable(folderVariable));
        var socket = Path.Combine(folder.CreateSubdirectory("pulse").FullName, "native");
        using var server = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        server.Bind(new UnixDomainSocketEndPoint(socket));
        server.Listen();
        Environment.SetEnvironmentVariable(folderVariable, folder.FullName);
        _ = SetVariable(address, "unix:" + socket, 1);
        try
        {
            var game = new Thread(static () =>
            {
                using var world = new World();
                using var sound = new AudioOutput(world);
                world.Run(3);
            }) { IsBackground = true };
            game.Start();
            Assert.True(game.Join(TimeSpan.FromSeconds(30)), "the game did not end while the sound server was not responding");
        }
        finally
        {
            Environment.SetEnvironmentVariable(folderVariable, before);
            _ = ForgetVariable(address);
            server.Dispose();
            folder.Delete(recursive: true);
        }
    }

    /// <summary>
    /// SDL uses a lock of its audio whenever it fetches events, and frees this lock when the audio cannot start. If both happened at the same time, this
    /// test would end its process.
    /// </summary>
    [Fact]
    public void Events_are_fetched_safely_while_no_sound_can_start()
    {
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "missing");
        try
        {
            var attempts = new Thread(static () =>
            {
                for (var i = 0; i < 50_000; i++)
                {
                    Assert.False(AudioSystem.Start());
                    if (i % 1000 == 0) Thread.Sleep(1);
                }
            });
            attempts.Start();
            var fetches = 0;
            while (attempts.IsAlive)
            {
                if (AudioSystem.TryFetchEvents(SDL_PumpEvents)) fetches++;
            }
            Assert.True(fetches > 0);
        }
        finally
        {
            SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        }
    }

    /// <summary>
    /// SDL takes a full disk for a lost device. It handles the loss while it fetches events, and would end the game if the sound had already stopped.
    /// </summary>
    [Fact]
    public void Lost_sound_device_is_kept_until_events_are_fetched()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only Linux has a file that is always full.");
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "disk", SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, "/dev/full");
        try
        {
            using var world = new World();
            using var sound = new AudioOutput(world);
            // The game notices the loss within a second.
            Thread.Sleep(2000);
            Assert.Equal("disk", SDL_GetCurrentAudioDriver());
            AudioSystem.TryFetchEvents(SDL_PumpEvents);
        }
        finally
        {
            SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
            SDL_ResetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE);
        }
    }

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int overwrites);

    [LibraryImport("libc", EntryPoint = "unsetenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int ForgetVariable(string name);

    /// <summary>Build machines have no loudspeakers, but opening, playing and closing must still work.</summary>
    [Fact]
    public void Sound_opens_and_closes_with_or_without_a_device()
    {
        for (var round = 0; round < 2; round++)
        {
            using var world = new World();
            using var sound = new AudioOutput(world);
            var source = new Node("sound", world: world).Add(new SoundSource { Clip = SoundBook.Get("click.mp3") });
            source.Play();
            world.Run(30);
            Assert.False(source.IsPlaying);
        }
    }
}
