namespace Client;

/// <summary>The ground that full windows share.</summary>
public sealed class BaseWndBg : WoxComponent
{
    /// <summary>Moves the ground out and then calls back.</summary>
    public void playCloseAni(Action? action) => action?.Invoke();
}
