using static Client.SpellEffectDefine;
using CommandType = Client.BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType;

namespace Client;

// A record is held against the board that its player had. It does not say when he chose, so this ends with the first event after which the time of a choice matters.
public sealed partial class BattleTeamInfo
{
    bool isBoardCertain = true;

    /// <summary>Deaths, effects and new waves deal units at their own time.</summary>
    internal void LoseSightOfBoard() => isBoardCertain = false;

    /// <summary>The player had these units, as far as anybody can tell, and has used them now. Whoever only watches sees no board move.</summary>
    bool HadUnits(command_seq record)
    {
        if (p_core.p_screen is not null || !CanFollowBoard()) return true;
        if (GetIsCanRestUnits() && !DealAnewFor(record)) return true;
        if (record.toindex >= m_attackactionunits.Count) return false;
        if (record.command_type == (byte)CommandType.NORMAL && !AreCasters(record)) return false;
        OnCostConnectUnit(record.fromindex, record.toindex, record.command_type);
        return true;
    }

    /// <summary>Some effects change what is dealt for as long as they last.</summary>
    bool CanFollowBoard() => isBoardCertain &= !p_core.Rules.IsTrial && !GetIsHadSpecialUnit() && GetMaxConnectRange(out _, out _)
        && GetTeamEffect(SPELL_EFFECT_UNITS_RENEWUNITS) is null && GetTeamEffect(SPELL_EFFECT_CHANGE_CREATEUNITS) is null;

    /// <summary>A board on which nothing goes together was dealt anew, unless the player has taken a single unit of it: then nobody knows.</summary>
    bool DealAnewFor(command_seq record)
    {
        while (GetIsCanRestUnits())
        {
            if (record.command_type != (byte)CommandType.NORMAL || record.fromindex == record.toindex && (record.toindex >= m_attackactionunits.Count || AreCasters(record)))
            {
                LoseSightOfBoard();
                return false;
            }
            OnResetUnits();
        }
        return true;
    }

    bool AreCasters(command_seq record) => GetUnitsFromToIndex(record.fromindex, record.toindex).TrueForAll(unit => unit.P_IsControllerUnit(record.casterid));
}
