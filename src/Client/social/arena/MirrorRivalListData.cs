namespace Client;

/// <summary>The rivals whom the player can fight in the arena.</summary>
/// <param name="islast">Whether this is the list from before a promotion. It is shown once more to celebrate the victory over one of its rivals.</param>
public sealed class MirrorRivalListData(mirror_rival_list_s2c msg, bool islast)
{
    readonly Countdown left = new(msg.left_sec);

    public List<MirrorRivalVo> p_rival_list { get; } = [.. msg.list.Select(rival => new MirrorRivalVo(rival, islast))];
    /// <summary>The reason why the server has sent the list: a <see cref="MirrorListOpenType"/>.</summary>
    public byte p_type { get; } = msg.type;
    public ushort p_beaten_count { get; } = msg.beaten_count;
    /// <summary>Whether the player has just won a fight. The window celebrates the victory before it shows the rivals.</summary>
    public bool IsVictory { get; set; }

    public void RivalRefresh(mirror_rival rival) => p_rival_list.Find(known => known.p_index == rival.index)?.RivalRefresh(rival);

    public int GetLeftTime() => left.Value;

    public int GetWinNum() => p_beaten_count;
}

public sealed class MirrorRivalVo
{
    const byte BeatenTag = 1;

    public MirrorRivalVo(mirror_rival msg, bool islast)
    {
        p_index = msg.index;
        CopyFrom(msg);
        p_islast = islast;
    }

    public byte p_index { get; }
    public display_role p_role { get; private set; } = null!;
    public int p_fightforce { get; private set; }
    public List<display_hero> p_heros { get; } = [];
    public byte p_tag { get; private set; }
    /// <summary>The number of fights that the rival's heroes have won as defenders.</summary>
    public int p_acc_defense_win_times { get; private set; }
    public bool p_islast { get; private set; }

    public void RivalRefresh(mirror_rival rival)
    {
        CopyFrom(rival);
        p_islast = false;
    }

    public bool GetIsWin() => p_tag == BeatenTag;
    public void SetIsWin() => p_tag = BeatenTag;
    public bool GetIsLast() => p_islast;

    void CopyFrom(mirror_rival msg)
    {
        p_role = msg.role;
        p_fightforce = msg.fightforce;
        p_tag = msg.tag;
        p_acc_defense_win_times = msg.acc_defense_win_times;
        p_heros.Clear();
        p_heros.AddRange(msg.heros);
    }
}
