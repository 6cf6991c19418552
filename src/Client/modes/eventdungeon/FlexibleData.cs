/*
 * Holds the state of the event dungeon as the server reports it and answers questions about sites,
 * awards, tasks and events. InitData or OnActStart begins an event, the update methods then change
 * single values, and OnActEnd clears everything. Progress is stored as one site ID, m_cur_site.
 * Whether a site is unlocked is worked out by following the pre_id links in
 * flexible_ins_site_proto back from there.
 */
namespace Client;

public static class FlexibleDefine
{
    /// <summary>
    /// The key of a row in flexible_ins_common_proto. Its value is the time, in seconds before the end of the event, at which the map starts to show
    /// a warning.
    /// </summary>
    public const string FLEXIBLE_COMMON_TIP_TIME_KEY = "2";

    public enum FLEXIBLE_DIFFICULTY { NORMAL = 1, DIFFICULITY = 2 }
}

/// <summary>
/// The player's progress in the event dungeon. The sites of both difficulties form one chain, in which the difficult sites follow the normal ones.
/// </summary>
public sealed class FlexibleData
{
    readonly List<int> m_recved_awards = [], m_finished_eventids = [], m_recved_eventids = [];
    readonly List<flexible_ins_mall_bought> m_mall_bought_list = [];
    readonly List<flexible_ins_t> m_targets = [];
    byte m_id;
    /// <summary>
    /// In m_cur_site, 0 means that no site is left to pass. In m_last_site and m_cur_eventid, 0
    /// means none.
    /// </summary>
    int m_actionId, m_cur_site, m_last_site, m_point, m_score, m_cur_eventid;
    Countdown left;

    static flexible_ins_site_protoItem? Row(int site) => flexible_ins_site_proto.Instance.FindById(site);
    static int IdOf(flexible_ins_site_protoItem row) => row.Number;

    public void InitData(flexible_ins_init_s2c msg) => _initData(msg.id, msg.left_sec, msg.cur_site, msg.last_site, msg.point, msg.score,
        msg.recved_awards, msg.mall_bought_list, msg.targets, msg.cur_eventid, msg.finished_eventids, msg.recved_eventids);

    public void ReInitData(flexible_ins_reinit_s2c msg) => InitData(msg);

    void _initData(byte id, int time, int site, int lastSite, int point, int score, int[] awards, flexible_ins_mall_bought[] bought, flexible_ins_t[] targets,
        int current, int[] finished, int[] received)
    {
        // Must come first, because the lists below are filled with AddRange. Without it, a second
        // init message would duplicate their entries.
        ClearData();
        Begin(id, time, site, targets);
        // Must follow Begin, which resets m_last_site to 0.
        m_last_site = lastSite;
        m_point = point;
        m_score = score;
        m_cur_eventid = current;
        m_recved_awards.AddRange(awards);
        m_mall_bought_list.AddRange(bought);
        m_finished_eventids.AddRange(finished);
        m_recved_eventids.AddRange(received);
    }

    /// <summary>
    /// Sets only what a new event brings with it. Points, score, awards, purchases and event lists
    /// are left as they are.
    /// </summary>
    void Begin(byte id, int time, int site, flexible_ins_t[] targets)
    {
        m_id = id;
        left = new Countdown(time);
        m_actionId = GetActionIdById(id);
        m_cur_site = site;
        m_last_site = 0;
        m_targets.Clear();
        m_targets.AddRange(targets);
    }

    public void OnActStart(flexible_ins_act_start_s2c msg) => Begin(msg.id, msg.left_sec, msg.cur_site, msg.targets);
    public void OnActEnd(flexible_ins_act_end_s2c msg) => ClearData();

    public void ClearData()
    {
        m_id = 0;
        left = default;
        m_actionId = m_cur_site = m_last_site = m_point = m_score = m_cur_eventid = 0;
        m_recved_awards.Clear();
        m_mall_bought_list.Clear();
        m_targets.Clear();
        m_finished_eventids.Clear();
        m_recved_eventids.Clear();
    }

    public void UpdateCurSite(flexible_ins_update_cur_site_s2c msg) => m_cur_site = msg.site;
    public void UpdateLastSite(flexible_ins_update_last_site_s2c msg) => m_last_site = msg.site;
    public void UpdatePoint(flexible_ins_update_point_s2c msg) => m_point = msg.point;
    public void UpdateScore(flexible_ins_update_score_s2c msg) => m_score = msg.score;
    public void Updaterecved_awards(flexible_ins_add_recved_awards_s2c msg) => m_recved_awards.Add(msg.award);

    public void Updatebought(flexible_ins_update_bought_s2c msg)
    {
        // Replaces the old record. If it stayed, GetHadBoughtTimes would find it first and return
        // the old count.
        m_mall_bought_list.RemoveAll(bought => bought.id == msg.data.id);
        m_mall_bought_list.Add(msg.data);
    }

    /// <summary>
    /// An item without a record counts as bought 0 times, so removing the record resets its limit.
    /// </summary>
    public void Updatelimitbought(flexible_ins_mall_clear_day_limit_s2c msg) => m_mall_bought_list.RemoveAll(bought => msg.ids.Contains(bought.id));

    public void UpdateTarget(flexible_ins_t[] targets)
    {
        foreach (var target in targets)
        {
            // Changes a known task in place and adds an unknown one, so each protoid in the
            // message ends up in the list. Tasks that the message doesn't mention keep their
            // state.
            if (m_targets.Find(known => known.protoid == target.protoid) is { } known) (known.value, known.state) = (target.value, target.state);
            else m_targets.Add(target);
        }
    }

    public void UpdateCurrentEvent(int eventid) => m_cur_eventid = eventid;
    public void FinishCurrentEvent(int eventid) => m_cur_eventid = 0;
    public void addFinishEvents(int eventid) => m_finished_eventids.Add(eventid);
    public void addRecvedEvents(int eventid) => m_recved_eventids.Add(eventid);
    public void deleteFinishEvents(int eventid) => m_finished_eventids.Remove(eventid);

    /// <summary>The ID of the current dungeon, or 0 if there is none.</summary>
    public int GetId() => m_id;
    /// <summary>The ID of the row in activity_proto that contains the dungeon's name.</summary>
    public int GetActId() => m_actionId;
    public bool GetIsInAct() => m_id != 0;
    /// <summary>
    /// Also true after ClearData, so the answer is meaningful only while GetIsInAct is true.
    /// </summary>
    public bool GetIsAllPass() => m_cur_site == 0;
    public int GetScore() => m_score;
    public int GetPoint() => m_point;
    public int getCurrentEvent() => m_cur_eventid;
    public int GetActLeftTime() => left.Value;
    public int GetHadBoughtTimes(int id) => m_mall_bought_list.Find(bought => bought.id == id)?.bought_count ?? 0;
    public bool inFinishEvents(int eventid) => m_finished_eventids.Contains(eventid);
    public bool inRecvedEvents(int eventid) => m_recved_eventids.Contains(eventid);

    public static int GetActionIdById(int id) =>
        flexible_ins_map_proto.Instance._table.FindLast(row => row.outpostId == id) is { } row ? row.Number : 0;

    /// <summary>Whether the site is unlocked. All sites up to the player's current one are unlocked.</summary>
    public bool GetLevelIsOpen(int levelId)
    {
        // With everything passed there is no current site from which the search below could start.
        if (GetIsAllPass()) return true;
        for (var site = m_cur_site; site != levelId; site = GetBeforeSiteId(site))
            if (Row(site) is null) return false;
        // Reached when the walk back from the current site meets levelId. For a chain 1, 2, 3, 4
        // with current site 3, site 2 is found after one step. Site 4 is never met, so the walk
        // runs off the start of the chain, where no row exists, and returns false.
        return true;
    }

    /// <summary>
    /// Works because the difficult sites follow the normal ones: a current site of difficulty 2
    /// opens both 1 and 2. If the current site has no row, the comparison with null is false.
    /// </summary>
    public bool GetDifficultyIsOpen(int difficulty) => GetIsAllPass() || Row(m_cur_site)?.difficulty >= difficulty;

    public List<int> GetCurActAllLevelIdsByDifficulty(int difficulty) =>
        GetIsInAct() ? [.. OwnSites.Where(row => row.difficulty == difficulty).Select(IdOf)] : [];

    IEnumerable<flexible_ins_site_protoItem> OwnSites => flexible_ins_site_proto.Instance._table.Where(row => row.own_Id == m_id);

    /// <summary>
    /// Finds the site whose successor has another difficulty or doesn't exist. Returns 0 if the
    /// event has no such site.
    /// </summary>
    public int GetCurActMaxLevelIdByDifficulty(int difficulty) =>
        OwnSites.FirstOrDefault(row => row.difficulty == difficulty && Row(row.nex_id)?.difficulty != difficulty) is { } last ? IdOf(last) : 0;

    /// <summary>Returns the site if it is unlocked, or else the nearest unlocked site before it.</summary>
    public int GetCurActOpenMaxLevelIdByFromLevelId(int levelId)
    {
        while (!GetLevelIsOpen(levelId) && GetBeforeSiteId(levelId) is not 0 and var before) levelId = before;
        // If no earlier site is unlocked either, the loop stops at the first site of the chain,
        // whose predecessor is 0, and that site is returned.
        return levelId;
    }

    /// <summary>
    /// Starts at the last site of the difficulty and steps back. If that is site 10 and the player
    /// is at site 4, the result is 4.
    /// </summary>
    public int GetCurActOpenMaxLevelIdByDifficulty(int difficulty) => GetCurActOpenMaxLevelIdByFromLevelId(GetCurActMaxLevelIdByDifficulty(difficulty));

    /// <summary>
    /// The end of the whole chain, across both difficulties, is the site without a successor.
    /// </summary>
    public int GetCurActMaxLevelId() => OwnSites.LastOrDefault(static row => row.nex_id == 0) is { } last ? IdOf(last) : 0;

    /// <summary>The site that is selected when the map opens.</summary>
    public int GetCurChooseSiteId() => m_last_site != 0 ? m_last_site : GetIsAllPass() ? GetCurActMaxLevelId() : m_cur_site;

    public static int GetBeforeSiteId(int siteId) => Row(siteId)?.pre_id ?? 0;

    /// <summary>
    /// Claimed awards are checked first, because the points still reach the threshold after
    /// claiming. For an award at 100 points, 99 gives UNFINISH and 100 gives UNRECEIVED.
    /// </summary>
    public TASK_STATE getRewardType(flexible_ins_award_protoItem award) =>
        m_recved_awards.Contains(award.Number) ? TASK_STATE.HISTORY : m_point < award.point ? TASK_STATE.UNFINISH : TASK_STATE.UNRECEIVED;

    /// <summary>Returns the tasks at the sites. Tasks whose reward can be claimed come first, followed by unfinished ones.</summary>
    public List<flexible_ins_t> getTargetList()
    {
        // Sorts the field itself and returns that same list, so callers must not change it, and a
        // later ClearData empties it for them too. Tasks of equal rank are ordered by protoid.
        m_targets.Sort(static (one, other) => (Rank(one), one.protoid).CompareTo((Rank(other), other.protoid)));
        return m_targets;

        // The two open states are ranked by their own numbers, so their order depends on the
        // values in TASK_STATE. All other states share the last rank, 255.
        static int Rank(flexible_ins_t target) => (TASK_STATE)target.state is TASK_STATE.UNRECEIVED or TASK_STATE.UNFINISH ? target.state : byte.MaxValue;
    }

    public bool ShowTargetTips() => m_targets.Exists(static target => target.state == (int)TASK_STATE.UNRECEIVED);
    public bool ShowEventTips() => m_finished_eventids.Count > 0;
    public bool ShowRewardTips() => GetIsInAct() && flexible_ins_award_proto.Instance._table.Exists(award => getRewardType(award) == TASK_STATE.UNRECEIVED);
}
