using static Shared.MiniGameDefance;

namespace Client;

/// <summary>The movement of a pair of poles in the game Flutter.</summary>
public sealed class BarrierDate
{
    const int XMAXSPEEDRATE = 8, MOVEDIFF = 3;

    readonly float xspeed = Value(FLAPPY_BARRIER_XSPEED), xonceadd = Value(FLAPPY_BARRIER_XACC);

    /// <summary>The speed of all poles and of the ground.</summary>
    public static float FlappyMoveSpeed { get; private set; }

    public float m_yspeed { get; } = Value(FLAPPY_BARRIER_YSPEED);
    public bool m_isactive { get; private set; }
    /// <summary>Whether the poles also move up and down.</summary>
    public bool m_isymove { get; private set; }

    public void ResetData(int difficulty)
    {
        (m_isactive, m_isymove) = (true, difficulty >= MOVEDIFF);
        FlappyMoveSpeed = xspeed + xonceadd * Math.Min(difficulty, XMAXSPEEDRATE);
    }
}

/// <summary>Stores the data of poles that have left the screen, and reuses it for new poles.</summary>
public sealed class FlappyBirdManager
{
    readonly Queue<BarrierDate> m_barrierPool = [];

    public BarrierDate BuildBarrier(int difficulty)
    {
        var barrier = m_barrierPool.Count > 0 ? m_barrierPool.Dequeue() : new BarrierDate();
        barrier.ResetData(difficulty);
        return barrier;
    }

    public void DestoryBarrier(BarrierDate barrier) => m_barrierPool.Enqueue(barrier);
}
