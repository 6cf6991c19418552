using static Client.BuildingDefine;

namespace Client;

/// <summary>The robot works: benches on which three materials become robots, and what has come of which mix.</summary>
public sealed partial class BuildManager : BaseManager<BuildManager>, IReminder
{
    readonly BuildPacket m_packet;
    readonly BuildData m_data = new();

    public BuildManager()
    {
        m_packet = new BuildPacket(this);
        regist<BuildListWnd>(WndNameDefine.BUILDLIST_WND);
        regist<BuildContralWnd>(WndNameDefine.BUILDCONTRAL_WND);
        regist<BuildRecordsWnd>(WndNameDefine.BUILDRECORD_WND);
        regist<BuildCompleteWnd>(WndNameDefine.BUILDCOMPLETE_WND);
    }

    Reminders IReminder.Place => Reminders.Robots;

    static BuildingVo? Works => BuildingManager.Instance.GetCanUseAndHadFuncBuilding((int)BuildingType.FACTORY);

    /// <summary>The player's benches by number, and the next one as long as there can be more.</summary>
    public List<RobotMaker> getallMaker()
    {
        List<RobotMaker> makers = [.. m_data.getallMaker()];
        if (makers.Count < robot_maker_proto.Instance.Count) makers.Add(new RobotMaker(makers.Count + 1));
        return makers;
    }

    public RobotMaker? getMakerById(int index) => m_data.getMakerById(index);

    /// <summary>A robot is being made.</summary>
    public bool GetIshaveWordingMaker() => m_data.GetIshaveWordingMaker();

    /// <summary>A robot is finished and waits.</summary>
    public bool BuildComplete() => HasMaker(MakerType.Complete);

    /// <summary>There are materials for the plainest one.</summary>
    public bool CanBuildItem() => HasMaterials(MIN_NUM);

    /// <summary>There are hands and materials for the best one.</summary>
    public bool CanBuildBestItem() => HasMaterials(MAX_NUM) && HasMaker(MakerType.Idle);

    /// <summary>Leads to the first bench on which nothing stands.</summary>
    public void OpenBuildContral()
    {
        if (Works is { } works && getallMaker().FindIndex(static maker => maker.Status == MakerType.Idle) is >= 0 and var place)
            PopWindowManager.Instance.open(WndNameDefine.BUILDCONTRAL_WND, [works.p_id, place + 1]);
    }

    /// <summary>The works' level that opens one more bench than there are; none when there will be no more.</summary>
    public int? GetLevelOfNextMaker(BuildingVo works) => GetLevelOf(works.p_type, m_data.getallMaker().Count + 1);

    /// <summary>The player has taken one of the robots on offer.</summary>
    public void ChooseCompleteSuc(int index) => Shown<BuildCompleteWnd>(WndNameDefine.BUILDCOMPLETE_WND)?.choseCellSuc(index);

    public void InitExclusive(i[]? options) => m_data.InitExclusive(options);
    public void ExchangeSpecial(int index, ItemVo robot) => m_data.ExchangeSpecial(index, robot);
    public void DestroySpecial() => m_data.DestroySpecial();

    /// <summary>Reminds the player of special robots that are on offer.</summary>
    public void OpenSpecialWnd() => m_data.OpenSpecialWnd();

    /// <summary>Tells when the last bench will be done.</summary>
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

    static T? Shown<T>(string window) where T : BaseWnd => PopWindowManager.Instance.getWndByname(window) as T;

    static bool HasMaterials(int amount) => Array.TrueForAll([AttrKeyDefine.ATTR_SELF_ALPHA, AttrKeyDefine.ATTR_SELF_BETA, AttrKeyDefine.ATTR_SELF_GAMMA],
        material => MainCharManager.Instance.getAttrValueInt32(material) >= amount);

    bool HasMaker(MakerType status) => m_data.getallMaker().Exists(maker => maker.Status == status);
}
