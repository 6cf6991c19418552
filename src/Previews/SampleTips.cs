using System.Numerics;

namespace StandIn;

/// <summary>Opens tips, which are the small panels about items, heroes and skills. Each is named after its template.</summary>
public sealed class SampleTips : IWindowSetup
{
    const int Bandages = 5;

    static readonly Dictionary<string, Action<TipsManager>> tips = new()
    {
        ["AchieveTips"] = static all => all.DirectOpenAchieveTip(quest_proto.Instance._table.First(static quest => quest.type == (int)TASK_TYPE.ACHIEVEMENT).Number, true),
        ["AmuletSkillTips"] = static all => all.DirectOpenAmuletSkillTips(FirstAmuletSkill, 2, place, 0, true, 0, 0),
        ["AttrTips"] = static all => all.DirectOpenAttrTips(2),
        ["CircuitTips"] = static all => all.DirectOpenCircuitTips(FirstItem(ItemDefine.ItemType.ITEM_CLASS_IC), null, CirCuitBtnType.None, 0, place, true, 0, 0),
        ["FlexibleEventTips"] = static all => all.DirecOpenFlexibleEventTip(flexible_ins_event_proto.Instance._table[0].Number, null),
        ["GoldTips"] = static all => all.DirecOpenGoldTips(place),
        ["ItemTips"] = static all => all.DirectOpenItemTip(CreateItem(Things.Bandage, Bandages), place, 60, 60, true, null, 0),
        ["RestrainTips"] = static all => all.DirecOpenTrendTips(),
        ["RobotConTips"] = static all => all.DirectOpenRobotConTips(FirstItem(ItemDefine.ItemType.EQUIP), place, false, 0, 0),
        ["RobotTips"] = static all => all.DirectOpenRobotTips(FirstItem(ItemDefine.ItemType.EQUIP).getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO), place, 0, 0),
        ["RoleUpLevelTips"] = static all => all.DirecOpenRoleUplevelTips(11, 12),
        ["SallyInfomationTips"] = static all => all.DirectOpenSallyInfoTips(new SallyInfoVo(new sally_info { grade = 1, ids = [FirstHero.specialids[0]], level = 2 }), place, 0, 0),
        ["SkillInfoBaseTips"] = static all => all.DirectOpenSkillInfoTips(FirstHero.specialids[0], place, 0, 0),
        ["SpecialTips"] = static all => all.DirectOpenSpecialTips(SpecialitySkill, FirstHero.Number, place, true, 0, 0),
        ["UnusualItenTips"] = static all => all.DirectOpenUnusualItemTips(FirstAilment, place, 0, 0),
        ["UnusualStateTips"] = static all => all.DirectOpenUnusualStateTips([FirstAilment], place, 0, 0),
    };

    static readonly Vector3 place = new(-0.3f, 0.3f, 0);

    public static IEnumerable<string> Names => tips.Keys;

    static servant_hero_protoItem FirstHero => servant_hero_proto.Instance._table.First(static hero => hero.specialids is { Count: > 0 });
    static BaseSkillData SpecialitySkill => SkillManager.Instance.createSkillData(FirstHero.specialids[0], 1, null)!;
    static BaseSkillData FirstAmuletSkill => AmuletManager.SkillsOf(FirstItem(ItemDefine.ItemType.AMULET), ItemAttrKey.ITEM_ATTR_MINOR_SKILLIDS)[0];
    static BaseSkillData FirstAilment => TreatManager.Instance.getUnusualSkill(1, 1)!;

    static ItemVo FirstItem(ItemDefine.ItemType type) => ItemManager.Instance.getItemListByType((int)type)[0];

    static ItemVo CreateItem(int proto, int count)
    {
        var item = new ItemVo();
        item.initDataByProtoId(proto, count, 0);
        return item;
    }

    public bool CanOpen(string window) => tips.ContainsKey(window);

    public void Open(StandInHost host, string window, string arguments)
    {
        TipsManager.Instance.CloseAll();
        tips[window](TipsManager.Instance);
    }

    public bool Advance(string window, string arguments) =>
        UIManager.Instance.popWndLayer?.Find(window) is not null || UIManager.Instance.tipsLayer?.Find(window) is not null;
}
