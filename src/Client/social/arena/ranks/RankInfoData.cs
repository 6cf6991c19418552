namespace Client;

public sealed class RankInfoData(rank_infos_s2c msg)
{
    public byte p_type { get; } = msg.type;
    public List<RankVo> p_infos { get; } = [.. msg.infos.Select(info => new RankVo(msg.type, info))];
    /// <summary>The player's own rank. 0 if the player is not ranked.</summary>
    public int p_self_index { get; } = msg.self_index;
    public int p_self_value { get; } = msg.self_value;
    public int p_self_reach_timestamp { get; } = msg.self_reach_timestamp;
}

public sealed class RankVo
{
    public RankVo(int type, msg_rank_info rankinfo)
    {
        p_type = type;
        p_index = rankinfo.index;
        rank_id = rankinfo.rank_id;
        p_rank_value = rankinfo.rank_value;
        p_rankTime = rankinfo.rank_time;
        (p_roleInfo, p_guildname) = (rankinfo.role, rankinfo.guildname);
        p_heros = [.. rankinfo.heros];
    }

    public RankVo(int self_index, byte type, int self_value)
    {
        p_index = self_index;
        p_type = type;
        p_rank_value = self_value;
    }

    public int p_type { get; }
    public int p_index { get; }
    public long rank_id { get; }
    /// <summary>The value by which the players are ranked. If it is a percentage, it is stored in tenths of a percent.</summary>
    public int p_rank_value { get; }
    public int p_rankTime { get; }
    public display_role? p_roleInfo { get; }
    public List<display_hero> p_heros { get; } = [];
    public string p_guildname { get; } = "";
}
