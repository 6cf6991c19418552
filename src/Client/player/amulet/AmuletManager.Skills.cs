using static Client.ItemAttrKey;

namespace Client;

// The skills of amulets, whose levels follow from the amulet's grade.
public sealed partial class AmuletManager
{
    /// <summary>The further skills of an amulet.</summary>
    /// <param name="list">Those it has, or those that are on offer: a key of the item.</param>
    public static List<BaseSkillData> SkillsOf(ItemVo amulet, int list)
    {
        var grade = amulet.getValueInt32(ITEM_ATTR_GRADE);
        return
        [
            .. (amulet.get(list) as IEnumerable<int> ?? [])
                .Select((skill, place) => SkillManager.Instance.createSkillData(skill, ItemUtil.getAmuletSkillLevel(place, grade), null)).OfType<BaseSkillData>(),
        ];
    }

    /// <summary>What an amulet gives to the team from the start.</summary>
    public static BaseSkillData? MainSkillOf(amulet_protoItem row) => SkillManager.Instance.createSkillData(row.mainskill, AmuletDefance.MAXMAINSKILL, null);

    /// <summary>What an amulet adds to a value of the team at a level.</summary>
    /// <param name="attribute">The number of the effect: 4 accuracy, 5 dodge, 6 critical, 7 against criticals.</param>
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
}
