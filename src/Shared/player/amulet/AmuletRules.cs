namespace Shared;

/// <summary>The effects of amulets.</summary>
public static class AmuletRules
{
    /// <summary>Returns how much an amulet of this level adds to an attribute of the team.</summary>
    /// <param name="attribute">4 for accuracy, 5 for dodge, 6 for critical hits, 7 for resistance to critical hits.</param>
    public static int ValueOf(amulet_protoItem row, int attribute, int level)
    {
        var (start, growth) = attribute switch
        {
            4 => (row.normalhit, row.addhit),
            5 => (row.normaldodge, row.adddodge),
            6 => (row.normalcrit, row.addcrit),
            7 => (row.normalanti, row.addanti),
            _ => (0, 0),
        };
        return start + growth * level / 1000;
    }

    /// <summary>Returns the level of one of an amulet's additional skills, or 0 if it is still locked.</summary>
    /// <param name="index">The position of the skill (counted from 0).</param>
    /// <param name="level">The amulet's grade.</param>
    public static int getAmuletSkillLevel(int index, int level) =>
        level >= GradeOfAmuletSkill(index, 2) ? 2 : level >= GradeOfAmuletSkill(index, 1) ? 1 : 0;

    /// <summary>
    /// Returns the grade that an amulet needs for an additional skill to reach the given level (1 or 2). Each skill needs one grade more than the
    /// skill before it.
    /// </summary>
    internal static int GradeOfAmuletSkill(int index, int skillLevel) => Math.Clamp(index + 1, 1, 3) + (skillLevel > 1 ? 3 : 0);
}
