namespace Client;

/// <summary>Gives the network the data that it needs from the game, and lets it show the player what happens.</summary>
public interface INetHost
{
    /// <summary>The IDs of the account that is logged in and of its role.</summary>
    string Account { get; }
    long Role { get; }

    /// <summary>The address of a relay to the game server. Null for a direct connection.</summary>
    string? Gate { get; }

    bool IsChangingScene { get; }

    /// <summary>Blocks the screen while requests wait for their responses, or releases it.</summary>
    void HoldScreen(bool isHeld);

    /// <summary>Hides the loading mask for the push channel. Called once the channel is connected.</summary>
    void EndPushWait();

    /// <summary>
    /// Asks the player whether to try again or to leave, because the server does not answer. Returns false if another question is open.
    /// </summary>
    /// <param name="reason">Why there is no answer, or null if that is unknown.</param>
    bool AskReconnect(Action goOn, Action leave, string? reason = null);

    void EndReconnectQuestion();

    /// <summary>Looks for another route to the server at an address. Calls back when done, whether or not there is one.</summary>
    [NotForScripts]
    void FindServer(string address, Action done);

    void ReturnToLogin();
}

public static partial class GameInterface
{
    public static INetHost? netHost;
}
