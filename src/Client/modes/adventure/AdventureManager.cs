using BattleType = Client.BattleManager.BattleType;

namespace Client;

/// <summary>The towers: their floors, first prizes, heroes who lend a hand, and how others have won.</summary>
public sealed partial class AdventureManager : BaseManager<AdventureManager>
{
    readonly AdventurePacket m_packet;
    readonly AdventureData m_data = new();

    int m_fightfloor, m_fightlastassistId;
    /// <summary>Who has come and was not presented yet; 0 for nobody.</summary>
    int m_newaddId;

    public AdventureManager()
    {
        m_packet = new AdventurePacket(this);
        BattleManager.Instance.SetMode(BattleType.INSTANCE_EXPLORE, new AdventureBattle(this));
        BattleManager.Instance.SetMode(BattleType.ADVENTURE_ASSIST, new AssistedBattle(this));
        ExploreManager.Instance.SetDoor(ExploreDefine.CHALLENGE_TYPE.ADVENTURE, new(static () => ExploreManager.Instance.OnGotoChallenge((int)ExploreDefine.CHALLENGE_TYPE.ADVENTURE, 0))
        {
            Function = FunctionOpenDefine.FUNC_ADVENTURE, HasBadge = static () => ExploreManager.Instance.GetAdventureEntranceTipShow(),
        });
        regist<AdventureEnterWnd>(WndNameDefine.ADVENTURE_ENTER_WND);
        regist<AdventureWnd>(WndNameDefine.ADVENTURE_WND);
        regist<AdventureHistoryWnd>(WndNameDefine.ADVENTURE_HISTORY_WND);
        regist<AdventureAssistantWnd>(WndNameDefine.ADVENTURE_ASSISTANT_WND);
        regist<AdventureAssistantAppearWnd>(WndNameDefine.ADVENTURE_ASSISTANT_APPEAR_WND);
        regist<AdventureAssistantTargetTipWnd>(WndNameDefine.ADVENTURE_ASSISTANT_TARGET_WND);
    }

    static void Open(string window, params object?[] arguments) => PopWindowManager.Instance.open(window, arguments);

    static instance_explore_level_protoItem? LevelRow(int level) => instance_explore_level_proto.Instance.FindById(level);

    public List<AdventureEntranceVo> GetAllEntranceDatas() => m_data.GetAllEntranceDatas();
    public AdventureEntranceVo? GetEntranceData(int entranceid) => m_data.GetEntranceData(entranceid);
    public bool GetLevelIsOpen(int levelId) => m_data.GetLevelIsOpen(levelId);
    public bool GetLevelPassRewardIsCanGet(int levelId) => m_data.GetLevelPassRewardIsCanGet(levelId);
    public bool GetLevelPassRewardIsHadGot(int levelId) => m_data.GetLevelPassRewardIsHadGot(levelId);
    public bool GetLevelPassRewardIsCanGetAndNotGet(int levelId) => GetLevelPassRewardIsCanGet(levelId) && !GetLevelPassRewardIsHadGot(levelId);
    [ForScripts] public bool GetLastFightFloorIsPass() => m_fightfloor != 0 && GetLevelPassRewardIsCanGet(m_fightfloor);

    /// <summary>Who fought last in a tower.</summary>
    public List<long> GetBattleArray(int entrance) => m_data.GetBattleArray(entrance);
    public List<long> GetLastBattleArray() => LevelRow(m_fightfloor) is { } level ? GetBattleArray(level.own_id) : [];

    /// <summary>The floor whose fight was asked for last.</summary>
    public int GetLastFloorId() => m_fightfloor;
    /// <summary>The same for fights with a helper.</summary>
    public int GetLastAssistFloorId() => m_fightlastassistId;

    /// <summary>Somebody has come to help and was not seen yet.</summary>
    public bool GetHadAssistData() => m_data.GetHadNewAssistData();
    public List<AdventureAssistVo> GetAllAssistDataInAdventureOwnId(int ownId) => m_data.GetAllAssistDataInAdventureOwnId(ownId);
    public AdventureAssistVo? GetAssistDataById(int floorId) => m_data.GetAssistDataById(floorId);
    public bool GetHadAssistInAdventureOwnId(int ownId) => m_data.GetHadAssistInAdventureOwnId(ownId);
    public bool GetHadNewAssistantInAdventureOwnId(int ownId) => m_data.GetHadNewAssistantInAdventureOwnId(ownId);
    public bool GetHadFinAssistantInAdventureOwnId(int ownId) => m_data.GetHadFinAssistantInAdventureOwnId(ownId);

    /// <summary>Opens one of the towers.</summary>
    public void OpenAdventure(int entranceId)
    {
        if (GetEntranceData(entranceId) is { } entrance) Open(WndNameDefine.ADVENTURE_WND, entrance);
        else Open(WndNameDefine.ADVENTURE_ENTER_WND);
    }

    /// <summary>Back from a floor: the tower opens there, and the first prize or a new helper waits.</summary>
    public void BackFormBattle(int levelId, bool isselfbattle)
    {
        if (!OpenTowerAt(levelId) || !isselfbattle) return;
        if (GetLevelPassRewardIsCanGetAndNotGet(levelId)) OfferPrize(levelId);
        else ShowNewAssistant();
    }

    /// <summary>Taken or left for later, the tower goes on: nobody pays for a won floor by mistake.</summary>
    static void OfferPrize(int levelId)
    {
        Open(WndNameDefine.COMMON_PASS_SUCCESS_WND, new CommonPassSuccessWndData(CommonPassSuccessWndData.Adventure, levelId));
        PopWindowManager.Instance.OnceClosed(WndNameDefine.COMMON_PASS_SUCCESS_WND,
            () => (Global.popWndMgr?.getWndByname(WndNameDefine.ADVENTURE_WND) as AdventureWnd)?.GoOnFrom(levelId));
    }

    public void BackFormAssistBattle(int levelId, bool isselfbattle)
    {
        if (OpenTowerAt(levelId)) DoShowAssistInfoWndByOutpostId(levelId);
    }

    /// <summary>False when there is no such floor any more: the player goes home.</summary>
    bool OpenTowerAt(int levelId)
    {
        if (LevelRow(levelId) is { } level && GetEntranceData(level.own_id) is { } entrance)
        {
            Open(WndNameDefine.ADVENTURE_WND, entrance, levelId);
            return true;
        }
        BackFromAdventure();
        return false;
    }

    public void BackFromAdventure() => WorldManager.Instance.ComeHome();

    /// <summary>Presents a helper who has come, once.</summary>
    public void ShowNewAssistant()
    {
        var id = m_newaddId;
        m_newaddId = 0;
        if (GetAssistDataById(id) is not null) Open(WndNameDefine.ADVENTURE_ASSISTANT_APPEAR_WND, id);
    }

    /// <summary>The helpers of a tower.</summary>
    /// <param name="lastoutpostId">Who is shown first, by his floor; 0 for whoever has news.</param>
    public void DoShowAssistInfoWnd(int ownId, int lastoutpostId) =>
        Open(WndNameDefine.ADVENTURE_ASSISTANT_WND, new AdventureAssistantWndData(GetAllAssistDataInAdventureOwnId(ownId), lastoutpostId));

    public void DoShowAssistInfoWndByOutpostId(int outpostId)
    {
        if (LevelRow(outpostId) is { } level) DoShowAssistInfoWnd(level.own_id, outpostId);
    }
}
