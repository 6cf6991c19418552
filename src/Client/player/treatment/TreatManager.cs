using static Client.BuildingDefine;

namespace Client;

/// <summary>The infirmary: its rooms, and who lies there. Only the servers change them.</summary>
public sealed partial class TreatManager : BaseManager<TreatManager>, IReminder
{
    const int MaxRooms = 6;

    readonly TreatPacket m_packet;
    readonly List<TreatVo> m_data = [];
    int m_freetime;

    public TreatManager()
    {
        m_packet = new TreatPacket(this);
        regist<TreatWnd>(WndNameDefine.TREAT_WND);
        regist<CureRoomWnd>(WndNameDefine.CUREROOM_WND);
        regist<QuickCureWnd>(WndNameDefine.QUICKCURE_WND);
    }

    Reminders IReminder.Place => Reminders.Treatment;

    static BuildingVo? Infirmary => BuildingManager.Instance.GetCanUseAndHadFuncBuilding((int)BuildingType.TREATMENT);

    /// <summary>All rooms, those of one building together.</summary>
    public List<TreatVo> getAllData() => m_data;

    public List<TreatVo> getDataByRoomId(int m_roomid) => m_data.FindAll(room => room.p_buildingid == m_roomid);

    /// <summary>The room in which a hero lies.</summary>
    public TreatVo? getTreatVobyHeroID(long heroid)
    {
        // Lists ask for every hero that comes into view, so a loop in place of a lambda.
        foreach (var room in m_data)
        {
            if (room.p_heroid == heroid) return room;
        }
        return null;
    }

    public bool heroInCureRoom(long heroid) => getTreatVobyHeroID(heroid) is not null;

    public bool GetIsTreatingHeroId(long heroId) => heroInCureRoom(heroId);

    [ForScripts] public bool isinCureRoom(List<BaseData> herolist) => herolist.Exists(IsInRoom);

    /// <summary>Somebody is being cured in a building.</summary>
    public bool GetIsTreatIngByBuilingId(int buildingId) => m_data.Exists(room => room.p_buildingid == buildingId && room.p_heroid > 0);

    /// <summary>The first free room; 0 when there is none.</summary>
    public int getTreatIndex() => m_data.Find(static room => room.p_heroid == 0)?.p_buildindex ?? 0;

    public bool IndexCanuse(int roomindex) => roomindex != 0 && m_data.Exists(room => room.p_buildindex == roomindex && room.p_heroid == 0);

    public void getTreatLevelNuM(out int levelnum, out int allnum) => (levelnum, allnum) = (m_data.Count(static room => room.p_heroid != 0), m_data.Count);

    /// <summary>The level of the infirmary that opens a room.</summary>
    public int getOpenRoomLevel(TreatVo data) => data.p_buildindex;

    public int getMaxCureNum() => MaxRooms;

    /// <summary>The seconds of cure that cost nothing.</summary>
    public int getFreeTime() => m_freetime;

    public int getTreatRoomId() => Infirmary?.p_id ?? 0;

    // The ways there

    /// <summary>Tells that somebody lies in the infirmary, and offers the way there.</summary>
    public void ShowCureTip() => OfferInfirmary("HEROSTATTU_CURE_STR", "EXPLORE_PREPARE_TREATING_TIP");

    /// <summary>Offers the way to the infirmary.</summary>
    /// <param name="question">The key of the text that asks.</param>
    /// <param name="missing">The key of what is told while there is none.</param>
    public void OfferInfirmary(string question, string missing)
    {
        if (Infirmary is not { } infirmary)
        {
            FlyWordManager.Instance.showSystemTipsWithLanguageKey(missing);
            return;
        }
        DialogManager.Instance.ShowCommonDialog(new DialogArgs
        {
            info = Text(question),
            btnLeftFunc = _ => PopWindowManager.Instance.open(WndNameDefine.CUREROOM_WND, [infirmary.p_id]),
        });
    }

    /// <summary>Opens the first room that is free, else the first. Without a room, or with nobody to put there, the player reads why not.</summary>
    public void OpenTreatWnd()
    {
        if (m_data.Count == 0) FlyWordManager.Instance.showSystemTipsWithLanguageKey("JUMP_OPENTREAT_STR");
        else if (!HavetreatHero()) ShowNoPatients();
        else OpenRoom(m_data.Find(static room => room.p_heroid == 0) ?? m_data[0]);
    }

    /// <param name="patient">Who is to lie there; the player may still choose another.</param>
    public static void OpenRoom(TreatVo room, BaseData? patient = null) =>
        PopWindowManager.Instance.open(WndNameDefine.TREAT_WND, [OpenTreatType.TREAT, room.p_buildingid, room.p_buildindex, patient]);

    /// <summary>What the bag has against wounds.</summary>
    public static List<ItemVo> Remedies => ItemManager.Instance.getItemListByDetailType((int)ItemDefine.ItemType.COST, (int)ItemDefine.Item_Cost_DetailType.SUPPLY);

    /// <summary>Cures explorers with the remedies of a camp.</summary>
    /// <param name="lefttimes">How many of them are left.</param>
    public void OpenTreatMent(int lefttimes) => PopWindowManager.Instance.open(WndNameDefine.TREAT_WND, [OpenTreatType.SUPPLY, lefttimes]);

    /// <summary>When the last one in bed gets up.</summary>
    public void updateNotifycation()
    {
        var delay = m_data.Where(static room => room.p_heroid != 0).Select(static room => room.getSurplusTime()).DefaultIfEmpty(0).Max();
        if (delay > 0)
            NotificationManager.Instance.AddNotification(NotifyType.E_CureFinish, NotifyRepeatType.E_Once, LanguageManager.Instance.getLanStrNoProcArabic("NOTIFY_TREAT_FININSH_STR"), delay);
    }
}

/// <summary>What the window of the infirmary is about: rooms at home, or remedies on the way.</summary>
public enum OpenTreatType { TREAT = 0, SUPPLY = 1 }
