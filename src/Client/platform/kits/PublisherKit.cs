namespace Client;

/// <summary>A publisher's kit: the one object of a class in the phone's own layer.</summary>
public sealed class PublisherKit(string javaClass)
{
    /// <summary>The phone's running program, which kits want to be named first.</summary>
    public const string Activity = "activity";

    /// <exception cref="JavaException">The phone has no such kit, or the kit cannot do this.</exception>
    public object? Call(string method, params object?[] arguments) => JavaBridge.Call($"{javaClass}.{method}", arguments);

    /// <summary>Whether the kit says so. One that says nothing does not.</summary>
    public bool Confirms(string method, params object?[] arguments) => JavaBridge.TryCall($"{javaClass}.{method}", out var answer, arguments) && answer is true;

    /// <summary>For what nobody waits for. False when the kit could not do it.</summary>
    public bool Tell(string method, params object?[] arguments)
    {
        if (JavaBridge.TryCall($"{javaClass}.{method}", out var answer, arguments)) return answer is not false;
        LoggerHelper.Warning($"this device has no {javaClass}.{method}");
        return false;
    }
}
