namespace StandIn;

/// <summary>Whose request is being answered, and the answer so far.</summary>
public sealed class RequestContext(Game game, Account account)
{
    public Account Account => account;

    public List<base_message> Answer { get; } = [];

    /// <summary>The client wants nothing but news.</summary>
    public bool OnlyListens { get; init; }

    /// <summary>What others hear now comes of a request, and not of the time that has passed.</summary>
    public bool IsFromRequest { get; set; }

    /// <summary>The role in the game, or none before that.</summary>
    public Role? Role { get; private set; } = account.Role == 0 ? null : game.Role(account.Role);

    public void Send(base_message message) => Answer.Add(message);

    public void Enter(long role)
    {
        account.Role = role;
        Role = game.Role(role);
    }

    /// <summary>Whatever else was asked together with it comes from nobody.</summary>
    public void Leave() => (Role, HasLeft) = (null, true);

    public bool HasLeft { get; private set; }
}
