using System.Collections;

namespace Engine;

/// <summary>
/// A timed routine of a component. It may yield null (next frame), a <see cref="Wait"/>, a <see cref="WaitReal"/>, another <see cref="Coroutine"/> or
/// a nested enumerator. Deactivating its node stops it permanently. While the node is only <see cref="Node.Suspend">suspended</see>, the routine
/// pauses, and then continues its wait.
/// </summary>
public sealed class Coroutine
{
    /// <summary>The tolerance for waits, in seconds. The sum of frame times is not exact, so a wait of 15 frames could otherwise take 16.</summary>
    const double Tolerance = 1e-6;

    readonly Component owner;
    readonly Stack<IEnumerator> steps = new();
    double wakeAt;
    bool usesRealTime;
    double? suspendedAt;
    Coroutine? awaitedRoutine;
    long lastFrame = -1;

    internal Coroutine(Component owner, IEnumerator first)
    {
        this.owner = owner;
        steps.Push(first);
    }

    public bool IsDone { get; private set; }

    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        owner.Routines?.Remove(this);
        while (steps.TryPop(out var step)) (step as IDisposable)?.Dispose();
    }

    internal void Advance()
    {
        // Takes only one step per frame. A coroutine that was started earlier in this frame has already taken its step.
        var frame = owner.World.Clock.Frame;
        if (IsDone || frame == lastFrame || IsSuspended() || IsWaiting()) return;
        lastFrame = frame;
        try
        {
            Step();
        }
        catch (Exception e)
        {
            Log.Exception(e, $"routine of {owner.GetType().Name} on {owner.Node.Path}");
            Stop();
        }
    }

    double Now => usesRealTime ? owner.World.Clock.RealTime : owner.World.Clock.Time;

    bool IsSuspended()
    {
        if (!owner.Node.ActiveInHierarchy)
        {
            suspendedAt ??= Now;
            return true;
        }
        if (suspendedAt is { } since) wakeAt += Now - since;
        suspendedAt = null;
        return false;
    }

    bool IsWaiting()
    {
        if (awaitedRoutine is { IsDone: false }) return true;
        awaitedRoutine = null;
        return Now < wakeAt - Tolerance;
    }

    void Step()
    {
        wakeAt = 0;
        while (steps.TryPeek(out var current))
        {
            if (!current.MoveNext())
            {
                // Stops here if the coroutine has ended itself during the step.
                if (IsDone) return;
                steps.Pop();
                continue;
            }
            if (IsDone) return;
            if (current.Current is IEnumerator nested)
            {
                steps.Push(nested);
                continue;
            }
            BeginWait(current.Current);
            return;
        }
        Stop();
    }

    void BeginWait(object? what)
    {
        var clock = owner.World.Clock;
        switch (what)
        {
            case Wait wait:
                usesRealTime = false;
                wakeAt = clock.Time + wait.Seconds;
                break;
            case WaitReal wait:
                usesRealTime = true;
                wakeAt = clock.RealTime + wait.Seconds;
                break;
            case Coroutine routine:
                awaitedRoutine = routine;
                break;
        }
    }
}

/// <summary>Waits for a number of seconds in game time. Game time stops while the time scale is 0.</summary>
public sealed record Wait(double Seconds);

public sealed record WaitReal(double Seconds);
