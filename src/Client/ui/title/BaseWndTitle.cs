namespace Client;

/// <summary>The bar above full windows, with their name and their buttons.</summary>
public sealed class BaseWndTitle : WoxComponent
{
    public Node? p_closeBtn;
    public Node? p_closeToMainUIBtn;

    /// <summary>Moves the bar out and then calls back.</summary>
    public void playCloseAni(Action? action) => action?.Invoke();
}
