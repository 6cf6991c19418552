/*
 * Answers a request to inspect another player, found by ID or lower-cased name, with one message
 * built from that role's current state.
 */
namespace StandIn;

public sealed class Profiles(Game game) : IFeature
{
    const int TeamSize = 4;

    public void Register(Routes on)
    {
        on.Msg<inspect_role_base_generic_c2s>((role, ask) => Show(role, ask.roleid));
        // An unknown name gives the default ID 0, which Show then checks like an ID sent by the
        // client.
        on.Msg<inspect_role_base_c2s>((role, ask) => Show(role, game.Registry.Roles.GetValueOrDefault(ask.role_name.ToLowerInvariant())));
    }

    void Show(Role role, long id)
    {
        Refusal.If(!game.Registry.Roles.ContainsValue(id), Refusal.Failed);
        var other = game.Role(id);
        var signature = other.State<RoleRecord>().Texts.GetValueOrDefault(RoleKey.Signature, "");
        role.Send(new inspect_role_base_s2c(other.Display(), ForceOf(other), signature, role.Circle(ChatChannelType.GUILD)?.NameOf(other) ?? "", Hearts.Of(game, id)));
    }

    /// <summary>
    /// Rates each hero alone, then adds up the four highest values; with fewer heroes, it adds what
    /// there is.
    /// </summary>
    static int ForceOf(Role role) =>
        (int)role.Company.Heroes.Select(hero => BotPlayers.Force([Combatant.Of(role, hero)])).OrderDescending().Take(TeamSize).Sum();
}
