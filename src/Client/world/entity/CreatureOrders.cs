namespace Client;

public static class CreatureOrderDefine
{
    public const int MOVE = 1;
    public const int MOVE_STOP = 2;
    public const int USESKILL = 3;
    public const int SKILL_FIN = 4;
    public const int MOTIONLESS = 7;
    public const int MOTIONLESS_FIN = 8;
    public const int DIE = 9;
    public const int MISS = 10;
    public const int MISS_FIN = 11;
    public const int BEGUARD = 12;
    public const int BEGUARD_FIN = 13;
    public const int BATTLE_END = 14;
}

/// <summary>An order for a creature's state machine: an event that has happened to the creature, or an action to perform.</summary>
public abstract record BaseFsmOrder(int OrderType);

public sealed record MoveOrder(Vector3Ext Pos, int TimeMs) : BaseFsmOrder(CreatureOrderDefine.MOVE);
public sealed record MoveStopOrder(bool IsArrive) : BaseFsmOrder(CreatureOrderDefine.MOVE_STOP);
public sealed record UseSkillOrder(BattleBaseControllerCommand skillcommand, bool isSerise) : BaseFsmOrder(CreatureOrderDefine.USESKILL);
public sealed record SkillFinOrder(bool isInterrupt, bool isbyattack) : BaseFsmOrder(CreatureOrderDefine.SKILL_FIN);
public sealed record MotionLessOrder() : BaseFsmOrder(CreatureOrderDefine.MOTIONLESS);
public sealed record MotionLessFin() : BaseFsmOrder(CreatureOrderDefine.MOTIONLESS_FIN);
public sealed record DieOrder(bool isDynamicEnd) : BaseFsmOrder(CreatureOrderDefine.DIE);
public sealed record MissOrder() : BaseFsmOrder(CreatureOrderDefine.MISS);
public sealed record MissFinOrder(bool immediately) : BaseFsmOrder(CreatureOrderDefine.MISS_FIN);
public sealed record BeGuardOrder() : BaseFsmOrder(CreatureOrderDefine.BEGUARD);
public sealed record BeGuardFinOrder(bool immediately) : BaseFsmOrder(CreatureOrderDefine.BEGUARD_FIN);
public sealed record BattleEndOrder() : BaseFsmOrder(CreatureOrderDefine.BATTLE_END);
