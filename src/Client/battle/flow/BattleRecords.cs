namespace Client;

// What the battle tells its screen of.

public sealed class BattleActionUnit;

public sealed class BattleActionUnitReNew;

public sealed class BattleTeamInfoActionCommand;

public sealed class BattleBaseController;

public sealed class BattleCore
{
    public enum Faction { NULL = 0, ATTACK = 1, DEFENCE = 2 }
}
