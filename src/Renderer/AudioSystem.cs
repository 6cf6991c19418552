using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Renderer;

/// <summary>
/// Starts and stops SDL's audio on the sound thread. SDL uses a lock of its audio whenever it fetches events, and frees this lock when the audio stops
/// or fails to start. Doing both at the same time damages the memory and ends the game, so the window fetches its events through this class.
/// </summary>
static class AudioSystem
{
    /// <summary>The maximum time without events. Starting usually takes milliseconds, but the sound server may hang.</summary>
    static readonly TimeSpan maxDelay = TimeSpan.FromMilliseconds(200);

    static readonly Lock changing = new();
    static long changeBeganAt;

    public static bool Start()
    {
        lock (changing)
        {
            Volatile.Write(ref changeBeganAt, Stopwatch.GetTimestamp());
            return SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        }
    }

    public static void Stop()
    {
        lock (changing)
        {
            Volatile.Write(ref changeBeganAt, Stopwatch.GetTimestamp());
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        }
    }

    /// <summary>Fetches events unless the audio is just starting or stopping. Returns whether it did.</summary>
    public static bool TryFetchEvents(Action fetch)
    {
        var isHeld = changing.TryEnter();
        if (!isHeld && Stopwatch.GetElapsedTime(Volatile.Read(ref changeBeganAt)) < maxDelay) return false;
        try
        {
            fetch();
            return true;
        }
        finally
        {
            if (isHeld) changing.Exit();
        }
    }
}
