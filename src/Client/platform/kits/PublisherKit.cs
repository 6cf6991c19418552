namespace Client;

/// <summary>Calls the Java methods of a publisher's SDK for phones.</summary>
public sealed class PublisherKit(string javaClass)
{
    /// <summary>Represents the app's Android activity, which many SDKs need as first argument.</summary>
    public const string Activity = "activity";

    /// <exception cref="JavaException">The phone does not have the SDK, or the SDK does not have the method.</exception>
    public object? Call(string method, params object?[] arguments) => JavaBridge.Call($"{javaClass}.{method}", arguments);

    /// <summary>Calls an SDK method that returns a Boolean value. If the method is missing, returns false.</summary>
    public bool Confirms(string method, params object?[] arguments) => JavaBridge.TryCall($"{javaClass}.{method}", out var answer, arguments) && answer is true;

    /// <summary>
    /// Calls an SDK method whose only result is whether the call was successful. Returns false if the method is missing or reports a failure.
    /// </summary>
    public bool Tell(string method, params object?[] arguments)
    {
        if (JavaBridge.TryCall($"{javaClass}.{method}", out var answer, arguments)) return answer is not false;
        LoggerHelper.Warning($"this device does not support {javaClass}.{method}");
        return false;
    }
}
