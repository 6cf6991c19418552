namespace Client;

/// <summary>
/// The boss that attacks the player's own town, the number of the player's fights against bosses, and whether there are rewards or requests for help.
/// </summary>
public sealed class ZombieBossData
{
    const int Yes = 1;

    public byte p_fight_times { get; private set; }
    public byte p_self_rewards_tag { get; private set; }
    public byte p_friend_rewards_tag { get; private set; }
    public byte p_friend_help_tag { get; private set; }
    public ZombieBossVo p_zombieboss { get; private set; } = new(new zombie_boss());
    /// <summary>The IDs of the heroes in the player's last fight against a boss.</summary>
    public List<long> p_battlearray { get; } = [];

    public void InitData(zombie_boss_init_s2c msg)
    {
        p_fight_times = msg.fight_times;
        p_self_rewards_tag = msg.self_rewards_tag;
        p_friend_rewards_tag = msg.friend_rewards_tag;
        p_friend_help_tag = msg.friend_help_tag;
        p_zombieboss = new ZombieBossVo(msg.boss_data);
        UpdateBattleArray(msg.battle_array);
    }

    public void ReInitData(zombie_boss_reinit_s2c msg) => InitData(msg);

    public void UpdateBattleArray(long[] heroes)
    {
        p_battlearray.Clear();
        p_battlearray.AddRange(heroes);
    }

    public void UpdateSelfBoss(zombie_boss boss) => p_zombieboss.UpdateZombie(boss);
    public void UpdateFightTimes(byte times) => p_fight_times = times;
    public void UpdateSelfRewardsTag(byte tag) => p_self_rewards_tag = tag;
    public void UpdateFriendRewardsTag(byte tag) => p_friend_rewards_tag = tag;
    public void UpdateFriendHelpTag(byte tag) => p_friend_help_tag = tag;

    public int GetLeftChallengeTimes() => Math.Max(0, ZombieManager.GetCommonValue(ZombieDefine.COMMON_BOSS_CHALLENGE_MAXTIMES) - p_fight_times);
    public bool GetHadBoss() => p_zombieboss.GetHadBoss();
    public List<long> GetBattleArray() => p_battlearray;
    public bool GetSelfCanGetReward() => p_self_rewards_tag == Yes;
    public bool GetFriendCanGetReward() => p_friend_rewards_tag == Yes;
    public bool GetFriendHadHelp() => p_friend_help_tag == Yes;
}
