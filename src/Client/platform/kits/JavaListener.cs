namespace Client;

/// <summary>An object of the game that stands for a Java interface: the phone's layer calls back its methods by name.</summary>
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
