namespace Client;

/// <summary>The state of the robot factory, as sent by the servers.</summary>
public sealed class BuildData
{
    readonly List<RobotMaker> m_makerlist = [];
    readonly OrderedDictionary<int, BuildRecord> m_selfrecods = [];
    readonly OrderedDictionary<int, BuildRecord> m_collections = [];
    readonly List<ItemVo> m_specialList = [];

    public void init_mareklist(robot_maker[] makers)
    {
        m_makerlist.Clear();
        m_makerlist.AddRange(makers.Select(static maker => new RobotMaker(maker)));
    }

    public RobotMaker addBuildMaker(robot_maker maker)
    {
        var added = new RobotMaker(maker);
        m_makerlist.Add(added);
        return added;
    }

    /// <summary>Updates a workbench and returns it, or returns null if the player does not have it.</summary>
    public RobotMaker? updateBuildMaker(robot_maker maker)
    {
        var known = getMakerById(maker.index);
        known?.Update(maker);
        return known;
    }

    public List<RobotMaker> getallMaker()
    {
        m_makerlist.Sort(static (a, b) => a.m_index.CompareTo(b.m_index));
        return m_makerlist;
    }

    public RobotMaker? getMakerById(int index) => m_makerlist.Find(maker => maker.m_index == index);

    public bool GetIshaveWordingMaker() => m_makerlist.Exists(static maker => maker.Status == MakerType.Work);

    public void init_selfrecordlist(robot_make_record[] records) => Fill(m_selfrecods, records);
    public void init_collectionlist(robot_make_record[] records) => Fill(m_collections, records);
    public void AddSelfRecord(robot_make_record record) => AddFirst(m_selfrecods, record);
    public void AddCollectRecord(robot_make_record record) => AddFirst(m_collections, record);

    /// <summary>Adds a record at the start, since the latest record comes first.</summary>
    static void AddFirst(OrderedDictionary<int, BuildRecord> records, robot_make_record record)
    {
        records.Remove(record.id);
        records.Insert(0, record.id, new BuildRecord(record));
    }

    public void RemoveSelfRecord(int id) => m_selfrecods.Remove(id);
    public void RemoveCollectRecord(int id) => m_collections.Remove(id);
    public bool FingisCollect(int id) => m_collections.ContainsKey(id);
    public List<BuildRecord> getallSelfRecord() => [.. m_selfrecods.Values];
    public List<BuildRecord> getallcollectRecord() => [.. m_collections.Values];

    public void InitExclusive(i[]? options)
    {
        m_specialList.Clear();
        m_specialList.AddRange((options ?? []).Select(ItemManager.ToItemVo));
    }

    /// <param name="index">The position of the special robot to replace (counted from 1).</param>
    public void ExchangeSpecial(int index, ItemVo robot)
    {
        if (index >= 1 && index <= m_specialList.Count) m_specialList[index - 1] = robot;
    }

    /// <summary>If special robots are on offer, reminds the player to choose one.</summary>
    public void OpenSpecialWnd()
    {
        if (m_specialList.Count > 0)
            DialogManager.Instance.showDialog(Text("SPECIAL_UPDATE_ITEM_STR"), _ => ItemManager.Instance.OpenSpecialWnd([.. m_specialList]));
    }

    public void DestroySpecial() => m_specialList.Clear();

    static void Fill(OrderedDictionary<int, BuildRecord> all, robot_make_record[] records)
    {
        all.Clear();
        foreach (var record in records) all[record.id] = new BuildRecord(record);
    }
}
