namespace Client;

/// <summary>What the network needs to know of the game above it, and how the player hears of it.</summary>
public interface INetHost
{
    /// <summary>The id of the account that is logged in, and of its role.</summary>
    string Account { get; }
    long Role { get; }

    /// <summary>The relay through which the game server is reached; none when it is addressed directly.</summary>
    string? Gate { get; }

    bool IsChangingScene { get; }

    /// <summary>Requests begin or end to hold the screen.</summary>
    void HoldScreen(bool isHeld);

    /// <summary>The push channel stands: nobody waits for it any longer.</summary>
    void EndPushWait();

    /// <summary>Asks whether to go on without an answer of the server or to leave. False when another question is open.</summary>
    /// <param name="reason">Why there is none, where that is known.</param>
    bool AskReconnect(Action goOn, Action leave, string? reason = null);

    void EndReconnectQuestion();

    /// <summary>Looks for another way to the server at an address, and calls back whether there is one or not.</summary>
    [NotForScripts]
    void FindServer(string address, Action done);

    void ReturnToLogin();
}

public static partial class GameInterface
{
    public static INetHost? netHost;
}
