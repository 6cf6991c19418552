namespace Client;

/// <summary>Through this interface, the network code gets data from the game, and shows the player the state of the connection.</summary>
public interface INetHost
{
    /// <summary>The IDs of the account and of the role that the player is using.</summary>
    string Account { get; }
    long Role { get; }

    /// <summary>The address of a relay to the game server. Null for a direct connection.</summary>
    string? RelayAddress { get; }

    bool IsChangingScene { get; }

    /// <summary>Blocks or releases the screen. The screen is blocked while certain requests wait for their responses.</summary>
    void SetScreenBlocked(bool isHeld);

    /// <summary>Hides the loading mask that covers the screen until the push channel is connected.</summary>
    void EndPushWait();

    /// <summary>
    /// Tells the player that the server does not respond, and asks whether to try again or to leave. Returns false if another question is already
    /// being shown.
    /// </summary>
    /// <param name="reason">The reason for the missing response. Null if it is unknown.</param>
    bool AskToReconnect(Action goOn, Action leave, string? reason = null);

    void HideReconnectQuestion();

    /// <summary>
    /// Looks for another route to the server with the given address. Runs the callback afterwards, even if no other route was found.
    /// </summary>
    [NotForScripts]
    void FindServer(string address, Action done);

    void ReturnToLogin();
}

public static partial class GameInterface
{
    public static INetHost? netHost;
}
