using static Client.ItemAttrKey;

namespace Client;

// The skills of amulets. Their levels depend on the amulet's grade.
public sealed partial class AmuletManager
{
    /// <summary>Returns the additional skills of an amulet.</summary>
    /// <param name="list">The key of the item's attribute with the skills that the amulet has, or with those on offer.</param>
    public static List<BaseSkillData> SkillsOf(ItemVo amulet, int list)
    {
        var grade = amulet.getValueInt32(ITEM_ATTR_GRADE);
        return
        [
            .. (amulet.get(list) as IEnumerable<int> ?? [])
                .Select((skill, place) => SkillManager.Instance.createSkillData(skill, ItemUtil.getAmuletSkillLevel(place, grade), null)).OfType<BaseSkillData>(),
        ];
    }

    /// <summary>Returns the skill that an amulet has from the start.</summary>
    public static BaseSkillData? MainSkillOf(amulet_protoItem row) => SkillManager.Instance.createSkillData(row.mainskill, AmuletDefance.MAXMAINSKILL, null);

    /// <summary>Returns what an amulet of this level adds to an attribute of the team.</summary>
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
}
