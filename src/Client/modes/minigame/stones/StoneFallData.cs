using static Shared.MiniGameDefance;

namespace Client;

/// <summary>The state of a game with falling stones.</summary>
/// <param name="level">The level of the game. It has no effect, since all levels are the same so far.</param>
public sealed class StoneFallData(int level)
{
    /// <summary>The time, in seconds, in which the stones' speed rises from half to full.</summary>
    const float SpeedUpTime = 8;

    public int Level { get; } = level;
    public int m_maxCount { get; } = Value(STONE_MAXSTONECOUNT);
    public List<StoneData> m_allStone { get; } = [];
    /// <summary>The player's health, which can become negative.</summary>
    public int m_hp { get; private set; } = Value(STONE_MAXHP);
    public float m_movespeed { get; set; } = Value(STONE_MOVESPEED);
    /// <summary>Caught objects whose effect is active.</summary>
    public List<StoneData> m_effectStone { get; } = [];
    /// <summary>The bomb that the player can use, or null.</summary>
    public StoneData? m_useeffectStone { get; set; }
    /// <summary>The shield that blocks the next hit, or null.</summary>
    public StoneData? m_consumeStone { get; set; }
    public int m_allgameTime { get; } = Row(MINIGFAMETYPE.STONEFALL).alltime;
    public float p_fallSpeed { get; set; } = Value(STONE_FALLSPEED);
    public float p_stoneaddtime { get; } = Value(STONE_ADDTIME) / 100f;
    public int m_startTime { get; set; }
    /// <summary>If the last update was more than a second ago, the game was paused.</summary>
    internal int m_lastUpdateTime { get; set; }

    /// <summary>
    /// The factor for the stones' speed, and for how often new stones appear. Rises from 0.5 to 1 at the start of the game, so that the player can
    /// get used to it.
    /// </summary>
    public float SpeedFactor => Math.Min(1, (SpeedUpTime + m_allgameTime - getLeftTime()) / (2 * SpeedUpTime));

    public void subHp(int n)
    {
        if (m_consumeStone is { } shield)
        {
            shield.DeEffect(this);
            return;
        }
        SoundManager.Instance.playUIEffectSound("UI_game_beji.mp3");
        m_hp -= n;
        StoneFallManager.Instance.RoleIsAttack();
    }

    public bool NeedCreateStone() => m_allStone.Count < m_maxCount;
    public void AddStone(StoneData stone) => m_allStone.Add(stone);
    public void RemoveStone(StoneData stone) => m_allStone.Remove(stone);
    public void m_useeffect() => m_useeffectStone?.DeEffect(this);
    public void GameStart() => m_startTime = m_lastUpdateTime = TimeUtils.GetTime();

    /// <summary>Leaves pauses out of the game's time. Otherwise, the player could win by covering the game with another window and waiting.</summary>
    public void ExcludePauses()
    {
        var now = TimeUtils.GetTime();
        if (now - m_lastUpdateTime is < 0 or > 1) m_startTime += now - m_lastUpdateTime;
        m_lastUpdateTime = now;
    }

    public float getLeftTime() => Math.Max(0, m_allgameTime + m_startTime - TimeUtils.GetTime());
}
