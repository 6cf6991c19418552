namespace Client;

/// <summary>
/// Calls actions that are stored in a field and must run only once. The field is cleared before the call, since the action may store a new action in
/// it.
/// </summary>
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
