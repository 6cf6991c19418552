namespace StandIn;

public sealed class RequestContext(Game game, Account account)
{
    public Account Account => account;

    public List<base_message> Answer { get; } = [];

    /// <summary>Whether the client only polls for messages.</summary>
    public bool IsPoll { get; init; }

    /// <summary>
    /// Whether the messages that are sent to other players result from the current request. False while earlier events are processed.
    /// </summary>
    public bool IsFromRequest { get; set; }

    /// <summary>The role that is in the game. Null before a role enters.</summary>
    public Role? Role { get; private set; } = account.Role == 0 ? null : game.Role(account.Role);

    public void Send(base_message message) => Answer.Add(message);

    public void Enter(long role)
    {
        account.Role = role;
        Role = game.Role(role);
    }

    /// <summary>Takes the role out of the game. The rest of the batch is ignored.</summary>
    public void Leave() => (Role, HasLeft) = (null, true);

    public bool HasLeft { get; private set; }
}
