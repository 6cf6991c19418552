using static Shared.ItemAttrKey;

namespace Client;

/// <summary>Manages the amulets that players take into battle. An amulet is an item that also stores its level, grade and skills.</summary>
public sealed partial class AmuletManager : BaseManager<AmuletManager>
{
    const string LevelUpSound = "UI_jiqiren_shengji.mp3";

    readonly Dictionary<long, int> m_resetCounts = [];
    long m_last_amulet_id;

    public AmuletManager()
    {
        regist<AmuletInfoWnd>(WndNameDefine.AMULET_INFO_WND);
        regist<AmuletChooseWnd>(WndNameDefine.AMULET_CHOOSE_WND);
        regist<AmuletReformWnd>(WndNameDefine.AMULET_REFORM_WND);
        regist<AmuletSkillWnd>(WndNameDefine.AMULET_SKILL_WND);
        regist<AmuletRebuildWnd>(WndNameDefine.AMULET_REBUILD_WND);
        regist<AmuletProtoWnd>(WndNameDefine.AMULET_PROTO_WND);
    }

    public void UpdateLastAmuletId(long id) => m_last_amulet_id = id;

    public long GetLastAmuletId() => m_last_amulet_id;

    public int getReBuildTimes(long itemId) => m_resetCounts.GetValueOrDefault(itemId);

    public string getAmuleteName(ItemVo amulet) =>
        Text(Row(amulet.getValueInt32(ITEM_ATTR_PROTO))?.firstname) + amulet.getValueString(ITEM_ATTR_RAND_NO);

    public string getAmuleteMainSkillIcon(int protoId) => Row(protoId) is { } row ? SkillManager.Instance.getSkillIcon(row.mainskill) ?? "" : "";

    public string getAmuleteMainSkillSmallIcon(int protoId) => getAmuleteMainSkillIcon(protoId) + "x";

    /// <summary>Returns the grade that an amulet needs for the next level of an additional skill.</summary>
    /// <param name="index">The index of the skill (counted from 0). -1 for the main skill, which has no further levels.</param>
    public int getgoldTime(int index, int skillLevel) => index < 0 ? 0 : AmuletRules.GradeOfAmuletSkill(index, skillLevel == 0 ? 1 : 2);

    public void recv_amulet_init_s2c(amulet_init_s2c msg)
    {
        m_resetCounts.Clear();
        foreach (var amulet in msg.list) m_resetCounts[amulet.itemid] = amulet.reset_times;
        m_last_amulet_id = msg.last_amulet_id;
    }

    public void recv_amulet_update_reset_times_s2c(amulet_update_reset_times_s2c msg) => m_resetCounts[msg.itemid] = msg.reset_times;

    public void recv_amulet_levelup_success_s2c(amulet_levelup_success_s2c msg) => SoundManager.Instance.playUIEffectSound(LevelUpSound);

    public void recv_amulet_upgrade_success_s2c(amulet_upgrade_success_s2c msg)
    {
        Event.AMULET_GRADE_CHANGE.Publish(msg.slot);
        SoundManager.Instance.playUIEffectSound(LevelUpSound);
    }

    public void recv_amulet_save_reform_success_s2c(amulet_save_reform_success_s2c msg)
    {
        SoundManager.Instance.playUIEffectSound("UI_jiqiren_gaizao.mp3");
        Notify("AMULET_REFORM_SUC_STR");
    }

    public void recv_amulet_reset_success_s2c(amulet_reset_success_s2c msg)
    {
        Notify("REBUILDAMULET_SUC");
        Event.AMULETERESET_SUC.Publish(msg.slot);
    }

    // These methods are empty, because the changes arrive in separate messages that update the items.
    public void recv_amulet_reform_success_s2c(amulet_reform_success_s2c msg) { }
    public void recv_amulet_abandon_reform_result_s2c(amulet_abandon_reform_result_s2c msg) { }

    static amulet_protoItem? Row(int proto) => amulet_proto.Instance.FindById(proto);

    /// <summary>Returns the additional skills of an amulet.</summary>
    /// <param name="list">The key of the attribute that contains the skills. The amulet's own skills and the new ones that the player can accept are
    /// stored in different attributes.</param>
    public static List<BaseSkillData> SkillsOf(ItemVo amulet, int list)
    {
        var grade = amulet.getValueInt32(ITEM_ATTR_GRADE);
        return
        [
            .. (amulet.get(list) as IEnumerable<int> ?? [])
                .Select((skill, index) => SkillManager.Instance.createSkillData(skill, ItemUtil.getAmuletSkillLevel(index, grade), null)).OfType<BaseSkillData>(),
        ];
    }

    /// <summary>Returns an amulet's main skill, which all amulets of the same kind have.</summary>
    public static BaseSkillData? MainSkillOf(amulet_protoItem row) => SkillManager.Instance.createSkillData(row.mainskill, AmuletDefance.MAXMAINSKILL, null);
}
