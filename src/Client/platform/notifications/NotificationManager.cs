namespace Client;

/// <summary>Reminders that the phone shows while the game is away.</summary>
public sealed class NotificationManager
{
    static NotificationManager? m_instance;

    public static NotificationManager Instance => m_instance ??= new NotificationManager();

    /// <summary>The reminders wait for their time.</summary>
    public bool IsScheduled { get; private set; }

    public void ApplicationPauseHook(bool pause)
    {
        if (Global.gameState == GameState.GAMING) IsScheduled = pause;
    }

    public void ApplicationExitHook()
    {
        if (Global.gameState == GameState.GAMING) IsScheduled = true;
    }
}
