using static Shared.BuildingDefine;

namespace Client;

/// <summary>The infirmary's rooms and the heroes in them. Only the servers change them.</summary>
public sealed partial class TreatManager : BaseManager<TreatManager>, IReminder
{
    const int MaxRooms = 6;

    readonly List<TreatVo> m_data = [];
    int m_freetime;

    public TreatManager()
    {
        regist<TreatWnd>(WndNameDefine.TREAT_WND);
        regist<CureRoomWnd>(WndNameDefine.CUREROOM_WND);
        regist<QuickCureWnd>(WndNameDefine.QUICKCURE_WND);
    }

    Reminders IReminder.Kind => Reminders.Treatment;

    static BuildingVo? Infirmary => BuildingManager.Instance.GetCanUseAndHadFuncBuilding((int)BuildingType.TREATMENT);

    /// <summary>Returns the rooms of all infirmaries.</summary>
    public List<TreatVo> getAllData() => m_data;

    public List<TreatVo> getDataByRoomId(int m_roomid) => m_data.FindAll(room => room.p_buildingid == m_roomid);

    public TreatVo? getTreatVobyHeroID(long heroid)
    {
        // Uses a loop instead of a lambda for speed, because lists call this for every hero that scrolls into view.
        foreach (var room in m_data)
        {
            if (room.p_heroid == heroid) return room;
        }
        return null;
    }

    public bool heroInCureRoom(long heroid) => getTreatVobyHeroID(heroid) is not null;

    public bool GetIsTreatingHeroId(long heroId) => heroInCureRoom(heroId);

    [ForScripts] public bool isinCureRoom(List<BaseData> herolist) => herolist.Exists(IsInRoom);

    public bool GetIsTreatIngByBuilingId(int buildingId) => m_data.Exists(room => room.p_buildingid == buildingId && room.p_heroid > 0);

    /// <summary>Returns the index of the first free room, or 0 if there is none.</summary>
    public int getTreatIndex() => m_data.Find(static room => room.p_heroid == 0)?.p_buildindex ?? 0;

    public bool IndexCanuse(int roomindex) => roomindex != 0 && m_data.Exists(room => room.p_buildindex == roomindex && room.p_heroid == 0);

    public void getTreatLevelNuM(out int levelnum, out int allnum) => (levelnum, allnum) = (m_data.Count(static room => room.p_heroid != 0), m_data.Count);

    /// <summary>Returns the level at which the infirmary unlocks a room.</summary>
    public int getOpenRoomLevel(TreatVo data) => data.p_buildindex;

    public int getMaxCureNum() => MaxRooms;

    /// <summary>Returns the remaining seconds of free treatment.</summary>
    public int getFreeTime() => m_freetime;

    public int getTreatRoomId() => Infirmary?.p_id ?? 0;

    /// <summary>Shows a message that a hero is in the infirmary, and offers to open the infirmary.</summary>
    public void ShowCureTip() => OfferInfirmary("HEROSTATTU_CURE_STR", "EXPLORE_PREPARE_TREATING_TIP");

    /// <summary>Offers to open the infirmary.</summary>
    /// <param name="question">The key of the question.</param>
    /// <param name="missing">The key of the message if there is no infirmary.</param>
    public void OfferInfirmary(string question, string missing)
    {
        if (Infirmary is not { } infirmary)
        {
            Notify(missing);
            return;
        }
        DialogManager.Instance.showDialog(Text(question), _ => PopWindowManager.Instance.open(WndNameDefine.CUREROOM_WND, [infirmary.p_id]));
    }

    /// <summary>
    /// Opens the window for treating a hero in the first free room, or in the first room if none is free. If there are no rooms or no heroes to
    /// treat, shows a message instead.
    /// </summary>
    public void OpenTreatWnd()
    {
        if (m_data.Count == 0) Notify("JUMP_OPENTREAT_STR");
        else if (!HavetreatHero()) ShowNoPatients();
        else OpenRoom(m_data.Find(static room => room.p_heroid == 0) ?? m_data[0]);
    }

    /// <param name="patient">The hero that the window selects first. The player can choose another one.</param>
    public static void OpenRoom(TreatVo room, BaseData? patient = null) =>
        PopWindowManager.Instance.open(WndNameDefine.TREAT_WND, [OpenTreatType.TREAT, room.p_buildingid, room.p_buildindex, patient]);

    public static List<ItemVo> Remedies =>
        ItemManager.Instance.getItemListByDetailType((int)ItemDefine.ItemType.COST, (int)ItemDefine.Item_Cost_DetailType.SUPPLY);

    /// <summary>Opens the window for treating exploring heroes at a camp.</summary>
    /// <param name="lefttimes">The number of treatments that are left.</param>
    public void OpenTreatMent(int lefttimes) => PopWindowManager.Instance.open(WndNameDefine.TREAT_WND, [OpenTreatType.SUPPLY, lefttimes]);

    /// <summary>Schedules a notification for the time when all treatments are finished.</summary>
    public void updateNotifycation()
    {
        var delay = m_data.Where(static room => room.p_heroid != 0).Select(static room => room.getSurplusTime()).DefaultIfEmpty(0).Max();
        if (delay > 0)
            NotificationManager.Instance.AddNotification(NotifyType.E_CureFinish, NotifyRepeatType.E_Once, LanguageManager.Instance.getLanStrNoProcArabic("NOTIFY_TREAT_FININSH_STR"), delay);
    }
}

/// <summary>Where the treatment window is used: in the infirmary, or at a camp during an exploration.</summary>
public enum OpenTreatType { TREAT = 0, SUPPLY = 1 }
