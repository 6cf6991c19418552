namespace StandIn;

/// <summary>The amulet's grade determines its additional skills, and its level determines the attributes.</summary>
sealed record AmuletBonuses(int MainSkill, int[] Skills, (int Key, long More)[] Numbers)
{
    static readonly (int Key, int Effect)[] attributes = [(ATTR_HIT, 4), (ATTR_DODGE, 5), (ATTR_CRITICAL, 6), (ATTR_DECRITICAL, 7)];

    public static AmuletBonuses? Of(Game game, BagItem amulet)
    {
        if (game.Table<amulet_proto>().FindById(amulet.Proto) is not { } row) return null;
        var skills = from skill in amulet.Skills.Index()
                     let level = AmuletRules.getAmuletSkillLevel(skill.Index, amulet.Grade)
                     where level > 0
                     select Combatant.SkillOfLevel(game, skill.Item, level);
        return new(row.mainskill, [.. skills], [.. attributes.Select(one => (one.Key, (long)AmuletRules.ValueOf(row, one.Effect, amulet.Level)))]);
    }
}
