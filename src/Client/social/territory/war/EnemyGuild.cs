namespace Client;

/// <summary>The other guild of a plunder war, on its banner.</summary>
public sealed partial class EnemyGuild : WoxComponent
{
    const int BesideCaption = 2;

    [Node] Node SymbolPos;
    [Node] UILabel guildnameLb;
    [Node] UILabel honourstrLb;
    [Node] UILabel honourLb;
    [Node] Node detectBtn;

    public void Show(g_t_oppo_g_base guild)
    {
        guildnameLb.Text = guild.name;
        honourstrLb.Text = Text("Common_MAOHAO_Str", Text("GUILD_TERRITORY_PROSPERITY"));
        honourLb.Text = NumberTexts.Of(guild.prosperity);
        honourLb.Node.LocalPosition = honourLb.Node.LocalPosition with { X = honourstrLb.Node.LocalPosition.X + honourstrLb.Width + BesideCaption };
        SymbolPos.GetOrAdd<GuildSymbolCell>().SetData(guild.code, guild.symbol);
        // Nobody has found out how yet.
        detectBtn.Active = false;
    }
}
