namespace Client;

/// <summary>
/// Calls an action that is stored in a field and must run only once. Clears the field before the call, because the action may store the next action
/// in the same field.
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
