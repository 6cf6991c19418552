namespace Client;

/// <summary>
/// An event that one feature publishes and others subscribe to. Events are declared in .msg files and available here by name, such as
/// <c>Event.MAIL_READ</c>. A listener can omit arguments at the end.
/// </summary>
[NotForScripts]
public abstract partial class Event(EventCenterType type)
{
    public EventCenterType Type => type;

    private protected void Send(params object?[] arguments) => EventCenterManager.Instance.disPatch(type, arguments);
}

[NotForScripts]
public abstract class Event<T1>(EventCenterType type) : Event(type)
{
    // Converts the first argument to the event's type. Scripts can publish events, too, but have only one type of number.
    internal virtual T1 First(object?[] arguments) => ArgumentConverter.Optional<T1>(arguments, 0)!;
}

[NotForScripts]
public abstract class Event<T1, T2>(EventCenterType type) : Event<T1>(type)
{
    internal T2 Second(object?[] arguments) => ArgumentConverter.Optional<T2>(arguments, 1)!;
}

[NotForScripts]
public abstract class Event<T1, T2, T3>(EventCenterType type) : Event<T1, T2>(type)
{
    internal T3 Third(object?[] arguments) => ArgumentConverter.Optional<T3>(arguments, 2)!;
}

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

/// <summary>An event with any number of items of one type. On the event bus, each item is a separate argument.</summary>
[NotForScripts]
public sealed class PublishedListEvent<T>(EventCenterType type) : Event<T[]>(type)
{
    public void Publish(params IEnumerable<T> all) => Send([.. all]);

    internal override T[] First(object?[] arguments) => [.. arguments.OfType<T>()];
}
