namespace Client;

/// <summary>The rows of buff_proto.json that code names.</summary>
static class SharedBuffs
{
    public const int Guarded = 103, Cracked = 104, Stunned = 111, Dazed = 112, Shield = 114, Taunted = 116, Burning = 117, BrokenArmour = 119, LentLight = 127;

    /// <summary>The same as stunned, for those who act last.</summary>
    public const int MonsterStunned = 130;
}
