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
    /// <summary>In milliseconds.</summary>
    const int FetchCheckInterval = 50;

    /// <summary>The maximum time without events. Starting usually takes milliseconds, but the sound server may hang.</summary>
    static readonly TimeSpan maxDelay = TimeSpan.FromMilliseconds(200);

    static readonly Lock changing = new();
    /// <summary>The timestamp at which the current change began. In the future while nothing changes.</summary>
    static long changeBeganAt = long.MaxValue;
    static int fetchCount;

    public static bool Start() => Change(static () => SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO));

    /// <summary>
    /// Stops the audio as soon as the window has fetched events. SDL handles the loss of a device while it fetches events. If the audio had already
    /// stopped, this would end the game.
    /// </summary>
    /// <param name="isEnding">Set when the game ends. The window then fetches no more events.</param>
    public static void Stop(ManualResetEventSlim isEnding)
    {
        // Waits for two fetches, since the first one may have begun before the loss.
        var count = Volatile.Read(ref fetchCount);
        while (Volatile.Read(ref fetchCount) - count < 2 && !isEnding.Wait(FetchCheckInterval)) { }
        Change(static () =>
        {
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            return true;
        });
    }

    /// <summary>Fetches events unless the audio is just starting or stopping. Returns whether it did.</summary>
    public static bool TryFetchEvents(Action fetch)
    {
        var isHeld = changing.TryEnter();
        if (!isHeld && Stopwatch.GetElapsedTime(Volatile.Read(ref changeBeganAt)) < maxDelay) return false;
        try
        {
            fetch();
            Volatile.Write(ref fetchCount, fetchCount + 1);
            return true;
        }
        finally
        {
            if (isHeld) changing.Exit();
        }
    }

    static bool Change(Func<bool> change)
    {
        lock (changing)
        {
            Volatile.Write(ref changeBeganAt, Stopwatch.GetTimestamp());
            var hasSucceeded = change();
            // Resets the time, since TryFetchEvents could read it before the next change sets a new one.
            Volatile.Write(ref changeBeganAt, long.MaxValue);
            return hasSucceeded;
        }
    }
}
