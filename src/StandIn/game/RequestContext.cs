namespace StandIn;

public sealed class RequestContext(Game game, Account account)
{
    public Account Account => account;

    public List<base_message> Answer { get; } = [];

    /// <summary>Whether the client only asks for new messages, and sends no other request.</summary>
    public bool IsPoll { get; init; }

    /// <summary>
    /// Whether the server is processing the player's own requests. Before that, the server processes earlier events. The limit on messages to other
    /// players (see <see cref="MessageThrottle"/>) only applies to the player's own requests.
    /// </summary>
    public bool IsHandlingRequest { get; set; }

    /// <summary>The role that the player is currently playing, or null if there is none.</summary>
    public Role? Role { get; private set; } = account.ActiveRole == 0 ? null : game.Role(account.ActiveRole);

    public void Send(base_message message) => Answer.Add(message);

    public void Enter(long role)
    {
        account.ActiveRole = role;
        Role = game.Role(role);
    }

    /// <summary>
    /// Called when the role leaves the game, for example because the role was deleted. The remaining requests of the batch are ignored.
    /// </summary>
    public void Leave() => (Role, HasLeft) = (null, true);

    public bool HasLeft { get; private set; }
}
