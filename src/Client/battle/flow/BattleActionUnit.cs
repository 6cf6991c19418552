using static Shared.BattleDefine;

namespace Client;

/// <summary>A bead of the command board. The code calls it a unit. It belongs to a hero, or is a special bead.</summary>
public sealed class BattleActionUnit(byte type, long unit_param, byte state)
{
    public byte p_type { get; } = type;
    /// <summary>The ID of the hero who owns the unit. For special units, a <see cref="BATTLE_UNIT_SPECIAL_TYPE"/>.</summary>
    public long p_unit_param { get; set; } = unit_param;
    public byte p_state { get; private set; } = state;

    public bool P_IsSpecialUnit => p_type == BATTLE_ACTION_UNIT_SPECIAL;
    /// <summary>Whether the unit is a wildcard, which connects to any other unit.</summary>
    public bool P_IsWanNeng => P_IsSpecialUnit && p_unit_param == (long)BATTLE_UNIT_SPECIAL_TYPE.WANNENG;
    public long P_ControllerId => P_IsSpecialUnit ? 0 : p_unit_param;
    /// <summary>
    /// Whether the unit is joined. If all units between two groups have been used, and both groups belong to the same hero, the groups become joined.
    /// </summary>
    public bool GetIsBreakSchemeState => p_state == BATTLE_ACTION_UNIT_STATE_JOINT;

    public static BattleActionUnit Of(BattleBaseController hero) => new(BATTLE_ACTION_UNIT_NORMAL, hero.p_id, BATTLE_ACTION_UNIT_STATE_NORMAL);

    public BattleActionUnit Copy() => new(p_type, p_unit_param, p_state);

    public bool P_IsControllerUnit(long heroId) => !P_IsSpecialUnit && p_unit_param == heroId;

    public void SetState(byte state) => p_state = state;

    public bool GetIsCanConnectToUnit(BattleActionUnit unit) =>
        P_IsSpecialUnit || unit.P_IsSpecialUnit ? P_IsWanNeng || unit.P_IsWanNeng : p_unit_param == unit.p_unit_param;
}

/// <summary>A bead that an effect has put on the command board in place of a used bead.</summary>
/// <param name="p_bornindex">The used bead's index.</param>
/// <param name="p_realindex">The new bead's index.</param>
public sealed record BattleActionUnitReNew(BattleActionUnit p_unit, int p_bornindex, int p_realindex);
