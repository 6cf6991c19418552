using System.Collections;

namespace Client;

/// <summary>A delayed call that waits for its node to become active.</summary>
public readonly record struct DelayData(Action action, float time);

/// <summary>The base of the client's components: hooks with fixed names, delayed calls and tweens.</summary>
public abstract partial class WoxComponent : Component
{
    Queue<DelayData>? DelayWaitList;
    Coroutine? delayData;
    Subscriptions? listening;

    protected virtual void onCreated() { }

    /// <summary>Overrides call the base, which starts the delayed calls that were asked for while inactive.</summary>
    protected virtual void onEnabled()
    {
        while (DelayWaitList is { Count: > 0 })
        {
            var waiting = DelayWaitList.Dequeue();
            StartCoroutine(Delay(waiting.time, waiting.action));
        }
    }

    /// <summary>Once, before the component's first frame.</summary>
    protected virtual void onFirstFrame() { }

    /// <summary>For editing tools; the game itself never resets a component.</summary>
    protected virtual void onReset() { }

    protected virtual void onDisabled() { }
    protected virtual void onDestroyed() { }

    protected sealed override void OnCreate() => onCreated();
    protected sealed override void OnEnable() => onEnabled();
    protected sealed override void OnStart() => onFirstFrame();
    protected sealed override void OnDisable() => onDisabled();

    protected sealed override void OnDestroy()
    {
        listening?.End();
        onDestroyed();
    }

    protected sealed override void OnGone() => listening?.End();

    /// <summary>Hears an event until the component is destroyed, even one that was never active.</summary>
    protected int Subscribe(Event news, Action listener) => Held.Add(news, listener);
    protected void Subscribe(Action listener, params Event[] news) => Held.Add(listener, news);
    protected int Subscribe<T1>(Event<T1> news, Action<T1> listener) => Held.Add(news, listener);
    protected int Subscribe<T1, T2>(Event<T1, T2> news, Action<T1, T2> listener) => Held.Add(news, listener);
    protected int Subscribe<T1, T2, T3>(Event<T1, T2, T3> news, Action<T1, T2, T3> listener) => Held.Add(news, listener);

    /// <summary>Does something now and again at each of some events.</summary>
    protected void Follow(Action action, params Event[] news) => Held.Follow(action, news);

    /// <summary>
    /// Does something now, and again whenever what the player owns, is or has changes, or one of some events comes: at most
    /// once a frame, and on a node that is not seen as soon as it is. Asked for again, it only does it now.
    /// </summary>
    protected void FollowOwned(Action refresh, params Event[] news)
    {
        refresh();
        Held.FollowOwned(this, refresh, news);
    }

    /// <summary>Undoes something when the component is destroyed, even if it was never active.</summary>
    protected void AtEnd(Action undo) => Held.AtEnd(undo);

    Subscriptions Held => listening ??= new();

    /// <summary>
    /// Runs an action after some seconds of game time. On an inactive node the time counts from its activation;
    /// a call in flight is dropped when the node is deactivated, and waits while a window covers it. For what has to happen
    /// meanwhile, see <see cref="CallSurely"/>.
    /// </summary>
    public void DelayCall(float time, Action action)
    {
        if (Node.ActiveInHierarchy) delayData = StartCoroutine(Delay(time, action));
        else (DelayWaitList ??= []).Enqueue(new DelayData(action, time));
    }

    /// <summary>Stops the latest delayed call and forgets those that still wait for the node. Earlier ones run on.</summary>
    public void StopDelayCall()
    {
        StopRoutine(delayData);
        DelayWaitList?.Clear();
    }

    /// <summary>Drives a tween: its first frame within this call, then one a frame until it ends.</summary>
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
