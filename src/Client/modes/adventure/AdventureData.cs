namespace Client;

/// <summary>The player's progress in the towers, as sent by the server.</summary>
public sealed class AdventureData
{
    readonly List<AdventureEntranceVo> p_entrancedatas = [];
    readonly List<int> p_recved_boxes = [];
    readonly List<adventure_battle_array> p_battlearray = [];
    readonly List<AdventureAssistVo> p_assist_list = [];

    static instance_explore_level_protoItem? Row(int level) => instance_explore_level_proto.Instance.FindById(level);

    public void InitData(adventure_init_s2c msg) => _initData(msg.entrance, msg.recved_boxes, msg.battle_arrays, msg.assist_list);
    public void ReInitData(adventure_reinit_s2c msg) => InitData(msg);

    void _initData(adventure_entrance[] entrances, int[] boxes, adventure_battle_array[] arrays, adventure_assist[] assists)
    {
        Fill(p_entrancedatas, entrances.Select(static entrance => new AdventureEntranceVo(entrance)));
        Fill(p_recved_boxes, boxes);
        Fill(p_battlearray, arrays);
        Fill(p_assist_list, assists.Select(static assist => new AdventureAssistVo(assist)));
    }

    static void Fill<T>(List<T> list, IEnumerable<T> entries)
    {
        list.Clear();
        list.AddRange(entries);
    }

    public void UpdateBattleArray(adventure_battle_array battlearray)
    {
        foreach (var array in p_battlearray.Where(array => array.id == battlearray.id)) array.heroids = battlearray.heroids;
    }

    public void AddRecvedBox(int boxId) => p_recved_boxes.Add(boxId);
    public void UpdateProgress(adventure_progress_update_s2c msg) => GetEntranceData(msg.id)?.UpdateProgress(msg.last_adventure_id);

    public void UpdateEntrance(adventure_entrance[] entrances)
    {
        foreach (var entrance in entrances) GetEntranceData(entrance.id)?.UpdateEntranceState(entrance);
    }

    public void AddAssistant(adventure_assist assist) => p_assist_list.Add(new AdventureAssistVo(assist));

    public void DeleteAssistant(int id)
    {
        if (GetAssistDataById(id) is { } assist) p_assist_list.Remove(assist);
    }

    public void UpdateAssistantIsNew(int id, byte isnew) => GetAssistDataById(id)?.UpdateIsNew(isnew);
    public void UpdateAssistantTargets(int id, adventure_assist_target[] targets) => GetAssistDataById(id)?.UpdateAssistantTargets(targets);
    public void UpdateAssistantMaxCount(int id, byte count) => GetAssistDataById(id)?.UpdateAssistantMaxCount(count);
    public void UpdateAssistantFightTimes(int id, byte times) => GetAssistDataById(id)?.UpdateAssistantFightTimes(times);

    public List<AdventureEntranceVo> GetAllEntranceDatas() => p_entrancedatas;
    public AdventureEntranceVo? GetEntranceData(int entranceid) => p_entrancedatas.Find(entrance => entrance.p_id == entranceid);
    public bool GetLevelPassRewardIsHadGot(int levelId) => p_recved_boxes.Contains(levelId);

    /// <summary>
    /// Whether the player has won on this floor, and so earned its first-clear reward. Also true after the reward has been claimed.
    /// </summary>
    public bool GetLevelPassRewardIsCanGet(int levelId) => Row(levelId) is { } level && LastPassed(level) is { } last && last.index >= level.index;

    /// <summary>Whether the floor can be played: it is the first one, was passed before, or follows the last floor that was passed.</summary>
    public bool GetLevelIsOpen(int levelId) =>
        Row(levelId) is { } level && (level.pre_Id == 0 || GetLevelPassRewardIsCanGet(levelId) || GetEntranceData(level.own_id)?.p_last_adventure_id == level.pre_Id);

    instance_explore_level_protoItem? LastPassed(instance_explore_level_protoItem level) =>
        GetEntranceData(level.own_id) is { p_last_adventure_id: not 0 and var last } ? Row(last) : null;

    public List<long> GetBattleArray(int id) => [.. p_battlearray.Where(array => array.id == id).SelectMany(static array => array.heroids)];

    public bool GetHadNewAssistData() => p_assist_list.Exists(static assist => assist.GetIsNew());
    public List<AdventureAssistVo> GetAllAssistDataInAdventureOwnId(int ownId) => p_assist_list.FindAll(assist => Row(assist.p_id)?.own_id == ownId);
    public AdventureAssistVo? GetAssistDataById(int id) => p_assist_list.Find(assist => assist.p_id == id);
    public bool GetHadAssistInAdventureOwnId(int ownId) => GetAllAssistDataInAdventureOwnId(ownId).Count > 0;
    public bool GetHadNewAssistantInAdventureOwnId(int ownId) => GetAllAssistDataInAdventureOwnId(ownId).Exists(static assist => assist.GetIsNew());
    public bool GetHadFinAssistantInAdventureOwnId(int ownId) => GetAllAssistDataInAdventureOwnId(ownId).Exists(static assist => assist.GetIsFin());
}
