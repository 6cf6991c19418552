namespace Shared;

/// <summary>IDs of the rows in buff_proto.json that code refers to.</summary>
static class SharedBuffs
{
    public const int Guarded = 103, Cracked = 104, Stunned = 111, Dazed = 112, Shield = 114, Taunted = 116, Burning = 117, BrokenArmour = 119, LentLight = 127;

    /// <summary>
    /// Like <see cref="Stunned"/>, but lasts longer. Monsters act last in a round, so a shorter buff would end before the target's next turn.
    /// </summary>
    public const int MonsterStunned = 130;
}
