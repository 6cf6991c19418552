using System.Collections;

namespace Client;

/// <summary>A delayed call that waits until the component's node becomes active.</summary>
public readonly record struct DelayData(Action action, float time);

/// <summary>
/// The base class of the client's components, with lifecycle hooks, delayed calls, tweens and event subscriptions. The hooks are empty here, so
/// overrides need not call them.
/// </summary>
public abstract partial class WoxComponent : Component
{
    Queue<DelayData>? DelayWaitList;
    Coroutine? delayData;
    Subscriptions? subscriptions;

    protected virtual void onCreated() { }
    protected virtual void onEnabled() { }

    protected virtual void onFirstFrame() { }

    /// <summary>Called by editing tools. The game itself never resets a component.</summary>
    protected virtual void onReset() { }

    protected virtual void onDisabled() { }
    protected virtual void onDestroyed() { }

    protected sealed override void OnCreate() => onCreated();
    protected sealed override void OnStart() => onFirstFrame();
    protected sealed override void OnDisable() => onDisabled();

    protected sealed override void OnEnable()
    {
        while (DelayWaitList is { Count: > 0 })
        {
            var waiting = DelayWaitList.Dequeue();
            StartCoroutine(Delay(waiting.time, waiting.action));
        }
        onEnabled();
    }

    protected sealed override void OnDestroy()
    {
        subscriptions?.End();
        onDestroyed();
        ReleaseAssets();
    }

    private protected virtual void ReleaseAssets() { }

    protected sealed override void OnRemoved() => subscriptions?.End();

    /// <summary>Subscribes to an event until the component is destroyed, even if the component was never active.</summary>
    protected int Subscribe(Event source, Action listener) => Subscriptions.Add(source, listener);
    protected void Subscribe(Action listener, params Event[] events) => Subscriptions.Add(listener, events);
    protected int Subscribe<T1>(Event<T1> source, Action<T1> listener) => Subscriptions.Add(source, listener);
    protected int Subscribe<T1, T2>(Event<T1, T2> source, Action<T1, T2> listener) => Subscriptions.Add(source, listener);
    protected int Subscribe<T1, T2, T3>(Event<T1, T2, T3> source, Action<T1, T2, T3> listener) => Subscriptions.Add(source, listener);

    /// <summary>Runs an action immediately, and again after each of the events.</summary>
    protected void RunNowAndOn(Action action, params Event[] events) => Subscriptions.RunNowAndOn(action, events);

    /// <summary>
    /// Runs an action immediately, and again after the player's belongings have changed or one of the events was published. These later runs happen
    /// at most once per frame. If the node is inactive, they wait until it becomes active. If the same action is passed again, it runs immediately
    /// but is not registered a second time.
    /// </summary>
    protected void RefreshOnChange(Action refresh, params Event[] events)
    {
        refresh();
        Subscriptions.RefreshOnChange(this, refresh, events);
    }

    /// <summary>Runs an action every second while the node is active, for example to update a countdown.</summary>
    public void EverySecond(Action action) => Node.Add<SecondTimer>().Elapsed = action;

    /// <summary>Runs an action when the component is destroyed, even if the component was never active.</summary>
    protected void AtEnd(Action undo) => Subscriptions.AtEnd(undo);

    Subscriptions Subscriptions => subscriptions ??= new();

    /// <summary>
    /// Runs an action after some seconds of game time. If the node is inactive, the time only starts when the node becomes active. The call is
    /// cancelled if the node is deactivated during this time, and paused while a window covers the node. <see cref="CallLaterEvenIfInactive"/> is neither
    /// cancelled nor paused.
    /// </summary>
    public void DelayCall(float time, Action action)
    {
        if (Node.ActiveInHierarchy) delayData = StartCoroutine(Delay(time, action));
        else (DelayWaitList ??= []).Enqueue(new DelayData(action, time));
    }

    /// <summary>
    /// Cancels all delayed calls that are waiting for the node to become active. Of the calls whose delay is already running, only cancels the
    /// latest.
    /// </summary>
    public void StopDelayCall()
    {
        StopRoutine(delayData);
        DelayWaitList?.Clear();
    }

    /// <summary>Runs a tween: its first frame immediately, then one step per frame until it ends.</summary>
    public Coroutine StartTween(BaseTween tween) => StartCoroutine(Drive(tween));

    static IEnumerator Delay(float time, Action action)
    {
        yield return new Wait(time);
        action();
    }

    static IEnumerator Drive(BaseTween tween)
    {
        tween.onUpdate();
        while (!tween.isEnd())
        {
            yield return null;
            tween.onUpdate();
        }
        tween.onFininsh();
    }
}
