namespace StandIn;

/// <summary>A feature whose players belong together and talk among themselves: guilds, groups. Its channel, its letters and its name on cards follow from this.</summary>
public interface IChatGroup
{
    ChatChannelType Channel { get; }

    /// <summary>All who belong to the role's circle, itself included; nobody when it is in none.</summary>
    IReadOnlyCollection<long> Members(Role role);

    /// <summary>What its circle is called; empty without one.</summary>
    string NameOf(Role role) => "";

    /// <summary>The role may write to all of them.</summary>
    bool MayWrite(Role role) => false;
}

public sealed partial class Role
{
    /// <summary>The feature behind a channel, if there is one.</summary>
    public IChatGroup? Circle(ChatChannelType channel) => Game.Features.OfType<IChatGroup>().FirstOrDefault(circle => circle.Channel == channel);
}
