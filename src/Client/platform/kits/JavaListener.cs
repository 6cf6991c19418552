namespace Client;

/// <summary>Implements a Java interface for the phone's native code, which calls the methods by name.</summary>
[NotForScripts]
public sealed class JavaListener(string javaInterface, params (string Method, Action<object?[]> Action)[] methods)
{
    public string Interface => javaInterface;

    public void Call(string method, params object?[] arguments)
    {
        foreach (var (name, action) in methods)
            if (name == method) action(arguments);
    }
}
