/*
 * Tracks which state a fighter is in and calls the fighter's matching action. Orders enter through
 * proc, which ignores them once the fighter is dead or the battle has ended. Orders that finish an
 * action lead back to idle through setIdle.
 */
using static Client.BattleStatu;

namespace Client;

public static class BattleStatu
{
    public const int STATU_INIT = 0;
    public const int STATU_IDLE = 1;
    public const int STATU_SKILL = 3;
    public const int STATU_MOTIONLESS = 4;
    /// <summary>The fighter steps aside from an attack that misses.</summary>
    public const int STATU_MISS = 5;
    /// <summary>A guard protects the fighter.</summary>
    public const int STATU_BEGUARD = 6;
    public const int STATU_DEAD = 7;
    public const int STATU_BATTLEEND = 8;
}

/// <summary>The state machine of a fighter. After the fighter's death or the end of the battle, the state no longer changes.</summary>
public sealed class BattleStatuMachine(BattleBaseController creature)
{
    int m_statu = STATU_INIT;

    public int getStatu() => m_statu;

    /// <summary>
    /// lastStatu names the state that is ending. proc passes a constant for it, which can differ
    /// from m_statu. The state changes before setStatuIdle runs, so the result of an order given
    /// during that call is not overwritten.
    /// </summary>
    public void setIdle(int lastStatu)
    {
        if (m_statu == STATU_DEAD) return;
        m_statu = STATU_IDLE;
        creature.setStatuIdle(lastStatu);
    }

    public void proc(BaseFsmOrder order)
    {
        if (m_statu is STATU_DEAD or STATU_BATTLEEND) return;
        switch (order)
        {
            case UseSkillOrder use:
                // If the fighter refuses the skill, the current state stays.
                if (creature.setSkillStatu(use.skillcommand)) m_statu = STATU_SKILL;
                break;
            // Ignored if another order, such as MotionLessOrder, has already replaced the skill
            // state.
            case SkillFinOrder end when m_statu == STATU_SKILL:
                creature.clearSkillStatu(end.isInterrupt);
                setIdle(STATU_SKILL);
                break;
            case MotionLessOrder:
                m_statu = STATU_MOTIONLESS;
                creature.setMotionLess();
                break;
            case MotionLessFin:
                // The order alone is not enough: nothing changes while isMotionLess is still true.
                if (!creature.isMotionLess) setIdle(STATU_MOTIONLESS);
                break;
            case DieOrder:
                // Set first, so that orders given during setStatuDead are already ignored.
                m_statu = STATU_DEAD;
                creature.setStatuDead();
                break;
            case MissOrder:
                m_statu = STATU_MISS;
                creature.setMissAction();
                break;
            case MissFinOrder:
                setIdle(STATU_MISS);
                break;
            case BeGuardOrder:
                m_statu = STATU_BEGUARD;
                creature.setBeGuardAction();
                break;
            case BeGuardFinOrder:
                setIdle(STATU_BEGUARD);
                break;
            case BattleEndOrder:
                m_statu = STATU_BATTLEEND;
                break;
        }
    }
}
