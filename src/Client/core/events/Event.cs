namespace Client;

/// <summary>
/// Something that a feature tells the others. The .msg files declare which there are; all of them are found here by their
/// names, as <c>Event.MAIL_READ</c>. A listener takes as much of what is told as it needs, from the first on.
/// </summary>
[NotForScripts]
public abstract partial class Event(EventCenterType type)
{
    public EventCenterType Type => type;

    private protected void Send(params object?[] about) => EventCenterManager.Instance.disPatch(type, about);
}

[NotForScripts]
public abstract class Event<T1>(EventCenterType type) : Event(type)
{
    // Scripts tell events too, and know but one kind of number.
    internal virtual T1 First(object?[] about) => ArgumentConverter.Maybe<T1>(about, 0)!;
}

[NotForScripts]
public abstract class Event<T1, T2>(EventCenterType type) : Event<T1>(type)
{
    internal T2 Second(object?[] about) => ArgumentConverter.Maybe<T2>(about, 1)!;
}

[NotForScripts]
public abstract class Event<T1, T2, T3>(EventCenterType type) : Event<T1, T2>(type)
{
    internal T3 Third(object?[] about) => ArgumentConverter.Maybe<T3>(about, 2)!;
}

/// <summary>An event with its sender, which takes all that belongs to it.</summary>
[NotForScripts]
public sealed class PublishedEvent(EventCenterType type) : Event(type)
{
    public void Publish() => Send();
}

[NotForScripts]
public sealed class PublishedEvent<T1>(EventCenterType type) : Event<T1>(type)
{
    public void Publish(T1 first) => Send([first]);
}

[NotForScripts]
public sealed class PublishedEvent<T1, T2>(EventCenterType type) : Event<T1, T2>(type)
{
    public void Publish(T1 first, T2 second) => Send(first, second);
}

[NotForScripts]
public sealed class PublishedEvent<T1, T2, T3>(EventCenterType type) : Event<T1, T2, T3>(type)
{
    public void Publish(T1 first, T2 second, T3 third) => Send(first, second, third);
}

/// <summary>An event that tells any number of things of one kind, each of them an argument of its own on the bus.</summary>
[NotForScripts]
public sealed class PublishedListEvent<T>(EventCenterType type) : Event<T[]>(type)
{
    public void Publish(params IEnumerable<T> all) => Send([.. all]);

    internal override T[] First(object?[] about) => [.. about.OfType<T>()];
}
