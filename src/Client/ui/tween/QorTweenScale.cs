namespace Client;

/// <summary>Changes the size of its node several times in a row, whenever it is enabled. Uses game time. Disables itself at the end.</summary>
public sealed class QorTweenScale : Component
{
    [Authored] public Vector3[] tweens = [];
    /// <summary>The duration of the change to each size, in seconds.</summary>
    [Authored] public float[] tweenTimes = [];

    double mStartTime;
    Vector3 mBackScale;
    Action? mendCall;

    int Length => Math.Min(tweens.Length, tweenTimes.Length);

    /// <summary>Restarts the animation. It starts at the size that the node had when the component was enabled.</summary>
    public void start(Action? endcall)
    {
        mendCall = endcall;
        mStartTime = World.Clock.Time;
        Enabled = true;
    }

    protected override void OnCreate() => mBackScale = Node.LocalScale;

    protected override void OnEnable()
    {
        mBackScale = Node.LocalScale;
        mStartTime = World.Clock.Time;
    }

    protected override void OnUpdate()
    {
        var elapsed = (float)(World.Clock.Time - mStartTime);
        var from = mBackScale;
        for (var i = 0; i < Length; i++)
        {
            if (elapsed < tweenTimes[i])
            {
                Node.LocalScale = Vector3.Lerp(from, tweens[i], elapsed / tweenTimes[i]);
                return;
            }
            elapsed -= tweenTimes[i];
            from = tweens[i];
        }
        Node.LocalScale = from;
        Enabled = false;
        mendCall?.Invoke();
    }

    protected override void OnDestroy() => Node.LocalScale = mBackScale;
}
