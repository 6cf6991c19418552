namespace StandIn;

/// <summary>A feature whose members share a chat channel, such as guilds.</summary>
public interface IChatGroup
{
    ChatChannelType Channel { get; }

    /// <summary>Returns all members of the role's group, including the role itself. Empty if it has no group.</summary>
    IReadOnlyCollection<long> Members(Role role);

    string NameOf(Role role) => "";

    /// <summary>Whether the role may send mail to all members.</summary>
    bool MayWrite(Role role) => false;
}

public sealed partial class Role
{
    public IChatGroup? Circle(ChatChannelType channel) => Game.Features.OfType<IChatGroup>().FirstOrDefault(circle => circle.Channel == channel);
}
