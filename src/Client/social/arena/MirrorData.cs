namespace Client;

/// <summary>The player's arena data, as last sent by the server.</summary>
public sealed class MirrorData
{
    /// <summary>The player's grade in the arena, as the ID of a row in mirror_grade_proto.</summary>
    public byte p_grade { get; private set; }
    public byte p_left_fight_times { get; private set; }
    /// <summary>How many times the player has asked for a different opponent today.</summary>
    public byte p_refresh_times { get; private set; }
    public List<MirrorMallBoughtVo> p_bought_list { get; } = [];
    /// <summary>The IDs of the heroes that the player uses in the arena. They also defend against attacks by other players.</summary>
    public List<long> p_battle_array_heroids { get; } = [];

    public void InitData(mirror_init_s2c msg) => _initData(msg.grade, msg.left_fight_times, msg.refresh_times, msg.bought_list, msg.battle_array_heroids);
    public void ReInitData(mirror_reinit_s2c msg) => InitData(msg);

    void _initData(byte grade, byte left_fight_times, byte refresh_times, mirror_mall_bought[] bought_list, long[] battle_array_heroids)
    {
        p_grade = grade;
        p_left_fight_times = left_fight_times;
        p_refresh_times = refresh_times;
        ClearBought();
        foreach (var bought in bought_list) AddBought(bought);
        UpdateBattleArray(battle_array_heroids);
    }

    public void UpdateFighttimes(byte left_fight_times) => p_left_fight_times = left_fight_times;
    public void UpdateRefreshtimes(byte refresh_times) => p_refresh_times = refresh_times;
    public void UpdateGrade(byte grade) => p_grade = grade;

    public void ClearBought() => p_bought_list.Clear();
    public void AddBought(mirror_mall_bought bought) => p_bought_list.Add(new MirrorMallBoughtVo(bought));

    public void UpdateBought(mirror_mall_bought bought)
    {
        foreach (var known in p_bought_list.Where(known => known.p_id == bought.id)) known.UpdateBought(bought);
    }

    public void UpdateBattleArray(long[] battle_array_heroids)
    {
        p_battle_array_heroids.Clear();
        p_battle_array_heroids.AddRange(battle_array_heroids);
    }

    public int GetGrade() => p_grade;
    public int GetLeftFightTimes() => p_left_fight_times;
    public int GetHadRefreshTimes() => p_refresh_times;
    public int GetHadBoughtTimes(int mallId) => p_bought_list.Find(bought => bought.p_id == mallId)?.p_bought_times ?? 0;
    public List<long> GetBattleArray() => p_battle_array_heroids;
}

public sealed class MirrorMallBoughtVo(mirror_mall_bought msg)
{
    public int p_id { get; } = msg.id;
    public int p_bought_times { get; private set; } = msg.bought_times;

    public void UpdateBought(mirror_mall_bought msg) => p_bought_times = msg.bought_times;
}

/// <summary>A reward box of the player's grade.</summary>
/// <param name="winnum">The number of victories that the box requires.</param>
/// <param name="boxId">The ID of a row in mirror_box_proto.</param>
public sealed class MirrorRewardBoxVo(int winnum, int boxId)
{
    public int p_winnum => winnum;
    public int p_boxId => boxId;
}
