namespace Client;

/// <summary>Calls actions that are stored in a field and run only once. The field is cleared first, since the action may set it again.</summary>
static class Callbacks
{
    public static void CallOnce(ref Action? callback)
    {
        var action = callback;
        callback = null;
        action?.Invoke();
    }

    public static void CallOnce<T>(ref Action<T>? callback, T argument)
    {
        var action = callback;
        callback = null;
        action?.Invoke(argument);
    }
}
