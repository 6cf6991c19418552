namespace Client;

/// <summary>What the land's windows ask about the player's guild.</summary>
static class TerritoryGuild
{
    // As messages name what a guild is.
    public const int Level = 1003, Prosperity = 3005, Inspired = 3006, Materials = 3007, Name = 5001;

    public static int Number(int key) => key == Level ? GuildManager.Instance.getData().p_level : 0;
    public static string Title => GuildManager.Instance.getData().p_guildname;
    public static bool MayDismiss(int position) => false;
    public static bool MayCallHunt => false;
    public static void ShowEmblem(Node place, g_t_oppo_g_base guild) { }
}
