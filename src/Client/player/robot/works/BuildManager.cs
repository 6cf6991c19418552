using static Shared.BuildingDefine;

namespace Client;

/// <summary>The robot factory, where workbenches turn three materials into robots.</summary>
public sealed partial class BuildManager : BaseManager<BuildManager>, IReminder
{
    const int FiveStars = 5, FourStars = 4;
    const int RefundFractionRow = 7;

    readonly BuildData m_data = new();

    public BuildManager()
    {
        regist<BuildListWnd>(WndNameDefine.BUILDLIST_WND);
        regist<BuildContralWnd>(WndNameDefine.BUILDCONTRAL_WND);
        regist<BuildRecordsWnd>(WndNameDefine.BUILDRECORD_WND);
        regist<BuildCompleteWnd>(WndNameDefine.BUILDCOMPLETE_WND);
    }

    Reminders IReminder.Kind => Reminders.Robots;

    static BuildingVo? Works => BuildingManager.Instance.GetCanUseAndHadFuncBuilding((int)BuildingType.FACTORY);

    /// <summary>Returns the player's workbenches, and a locked one if the player can still unlock more.</summary>
    public List<RobotMaker> getallMaker()
    {
        List<RobotMaker> makers = [.. m_data.getallMaker()];
        if (makers.Count < robot_maker_proto.Instance.Count) makers.Add(new RobotMaker(makers.Count + 1));
        return makers;
    }

    public RobotMaker? getMakerById(int index) => m_data.getMakerById(index);

    public bool GetIshaveWordingMaker() => m_data.GetIshaveWordingMaker();

    /// <summary>Whether a finished robot can be collected.</summary>
    public bool BuildComplete() => HasMaker(MakerType.Complete);

    /// <summary>Whether the player has the materials for the cheapest robot.</summary>
    public bool CanBuildItem() => HasMaterials(BuildRules.MIN_NUM);

    /// <summary>Whether a workbench is free and the player has the materials for the best robot.</summary>
    public bool CanBuildBestItem() => HasMaterials(BuildRules.MAX_NUM) && HasMaker(MakerType.Idle);

    public void OpenBuildContral()
    {
        if (Works is { } works && getallMaker().FindIndex(static maker => maker.Status == MakerType.Idle) is >= 0 and var index)
            PopWindowManager.Instance.open(WndNameDefine.BUILDCONTRAL_WND, [works.p_id, index + 1]);
    }

    /// <summary>Returns the level of the robot works that unlocks the next workbench, or null if there are no more.</summary>
    public int? GetLevelOfNextMaker(BuildingVo works) => GetLevelOf(works.p_type, m_data.getallMaker().Count + 1);

    /// <summary>Shows which robot the player has chosen to keep. Called when the servers have confirmed the choice.</summary>
    public void ChooseCompleteSuc(int index) => ShownWindow<BuildCompleteWnd>(WndNameDefine.BUILDCOMPLETE_WND)?.choseCellSuc(index);

    public void InitExclusive(i[]? options) => m_data.InitExclusive(options);
    public void ExchangeSpecial(int index, ItemVo robot) => m_data.ExchangeSpecial(index, robot);
    public void DestroySpecial() => m_data.DestroySpecial();

    public void OpenSpecialWnd() => m_data.OpenSpecialWnd();

    /// <summary>Schedules a notification for the time when all robots in production are finished.</summary>
    public void updateNotifycation()
    {
        var longest = m_data.getallMaker().Where(static maker => maker.Status == MakerType.Work).Select(static maker => maker.getNeedtime()).DefaultIfEmpty().Max();
        if (longest > 0)
            NotificationManager.Instance.AddNotification(NotifyType.E_BuildFinish, NotifyRepeatType.E_Once, LanguageManager.Instance.getLanStrNoProcArabic("NOTIFY_BUILD_FININSH_STR"), longest);
    }

    static int? GetLevelOf(int type, int makers)
    {
        for (var level = 1; building_level_proto.Instance.Find($"{type}_{level}") is { } row; level++)
            if (row.effects.Exists(effect => effect.list[0] == (int)BuildingEffectType.EQUIP_LIMIT && effect.list[1] >= makers)) return level;
        return null;
    }

    static T? ShownWindow<T>(string window) where T : BaseWnd => PopWindowManager.Instance.getWndByname(window) as T;

    static bool HasMaterials(int amount) => Array.TrueForAll([AttrKeyDefine.ATTR_SELF_ALPHA, AttrKeyDefine.ATTR_SELF_BETA, AttrKeyDefine.ATTR_SELF_GAMMA],
        material => MainCharManager.Instance.getAttrValueInt32(material) >= amount);

    bool HasMaker(MakerType status) => m_data.getallMaker().Exists(maker => maker.Status == status);

    public bool BuildisCollect(int id) => m_data.FingisCollect(id);
    public List<BuildRecord> getallMyselfDate() => m_data.getallSelfRecord();
    public List<BuildRecord> getallcollectDate() => m_data.getallcollectRecord();

    /// <summary>Returns the records whose robots have a certain number of stars. The latest record comes first.</summary>
    /// <param name="type">A <see cref="RecordSlectType"/>. Any other number counts as ONE.</param>
    public BuildRecord[] SortRecords(List<BuildRecord> list, int type)
    {
        if (type != (int)RecordSlectType.ALL)
            list = list.FindAll(record => MatchesFilter(item_proto.Instance.FindById(record.m_protoid)?.starlevel ?? 0, (RecordSlectType)type));
        list.Sort(static (a, b) => b.m_id.CompareTo(a.m_id));
        return [.. list];
    }

    /// <summary>If the window for making a robot is open, sets its dials to the amounts from a record.</summary>
    public void UseCollectItem(int alpha, int beta, int gamma) => ShownWindow<BuildContralWnd>(WndNameDefine.BUILDCONTRAL_WND)?.setRes(alpha, beta, gamma);

    static bool MatchesFilter(int stars, RecordSlectType type) => type switch
    {
        RecordSlectType.FIVE => stars == FiveStars,
        RecordSlectType.FOUR => stars == FourStars,
        _ => stars < FourStars,
    };

    /// <summary>When a robot is dismantled, the player gets back this fraction of the energy spent on its levels.</summary>
    public float getDecRecate() => robot_common_proto.Instance.FindById(RefundFractionRow) is { } row ? row.defaultvalue[0] / 1000f : 0;

    /// <summary>Returns the total energy for raising a robot from level 1 to the given level.</summary>
    public int getAllexpwithLevel(int level) => Enumerable.Range(1, Math.Max(0, level - 1)).Sum(step => robot_level_proto.Instance.FindById(step)?.exp ?? 0);

    public void OpenBuildBagWnd()
    {
        if (Works is null) Notify("JUMP_OPENBUILD_STR");
        else PopWindowManager.Instance.open(WndNameDefine.ITEM_WND, [ItemTabType.Robot]);
    }

    /// <summary>Shows the chips and the energy from dismantled robots.</summary>
    public void recv_robot_decompose_success_s2c(robot_decompose_success_s2c msg)
    {
        SoundManager.Instance.playUIEffectSound("fenjie.mp3");
        var energy = ItemRow.Item(ResourceTypeDefine.ENERGY, msg.return_energy);
        var rewards = new BoxSuccessWndData((int)RewardGetDefine.RewardGetType.FROM_USEROBOT, null);
        rewards.AddItemList([.. msg.return_ics.Select(static chip => new ItemVo().GetItemFromIc(chip)), energy]);
        PopWindowManager.Instance.OpenWithCloseCallBack(WndNameDefine.BOX_REWARD_SUCCESS_WND, static _ => { }, [rewards]);
        Event.DECROBOT_SUC.Publish();
    }
}
