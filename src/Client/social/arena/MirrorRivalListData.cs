namespace Client;

/// <summary>Whom the player can fight now.</summary>
/// <param name="islast">The list has been replaced, and is only looked at once more.</param>
public sealed class MirrorRivalListData(mirror_rival_list_s2c msg, bool islast)
{
    readonly Countdown left = new(msg.left_sec);

    public List<MirrorRivalVo> p_rival_list { get; } = [.. msg.list.Select(rival => new MirrorRivalVo(rival, islast))];
    /// <summary>Why it has come, one of <see cref="MirrorListOpenType"/>.</summary>
    public byte p_type { get; } = msg.type;
    /// <summary>The player's victories in his grade.</summary>
    public ushort p_beaten_count { get; } = msg.beaten_count;
    /// <summary>The player comes from a fight that he has won: that is celebrated first.</summary>
    public bool IsVictory { get; set; }

    public void RivalRefresh(mirror_rival rival) => p_rival_list.Find(known => known.p_index == rival.index)?.RivalRefresh(rival);

    /// <summary>Seconds until others come.</summary>
    public int GetLeftTime() => left.Value;

    public int GetWinNum() => p_beaten_count;
}

/// <summary>Another player, and the heroes who defend for him.</summary>
public sealed class MirrorRivalVo
{
    const byte Beaten = 1;

    public MirrorRivalVo(mirror_rival msg, bool islast)
    {
        p_index = msg.index;
        Take(msg);
        p_islast = islast;
    }

    public byte p_index { get; }
    public display_role p_role { get; private set; } = null!;
    public int p_fightforce { get; private set; }
    public List<display_hero> p_heros { get; } = [];
    public byte p_tag { get; private set; }
    /// <summary>How often others have lost against these heroes.</summary>
    public int p_acc_defense_win_times { get; private set; }
    public bool p_islast { get; private set; }

    public void RivalRefresh(mirror_rival rival)
    {
        Take(rival);
        p_islast = false;
    }

    public bool GetIsWin() => p_tag == Beaten;
    public void SetIsWin() => p_tag = Beaten;
    public bool GetIsLast() => p_islast;

    void Take(mirror_rival msg)
    {
        (p_role, p_fightforce, p_tag, p_acc_defense_win_times) = (msg.role, msg.fightforce, msg.tag, msg.acc_defense_win_times);
        p_heros.Clear();
        p_heros.AddRange(msg.heros);
    }
}
