namespace Client;

/// <summary>The towers: floors, first-clear rewards, loan heroes, and other players' victories.</summary>
public sealed partial class AdventureManager : BaseManager<AdventureManager>
{
    readonly AdventureData m_data = new();

    int m_fightfloor, m_fightlastassistId;
    /// <summary>
    /// The ID of the floor for which the player can borrow a new hero. 0 if there is no new hero, or if the hero has already been introduced to the
    /// player.
    /// </summary>
    int m_newaddId;

    public AdventureManager()
    {
        BattleManager.Instance.SetMode(BattleType.INSTANCE_EXPLORE, new AdventureBattle(this));
        BattleManager.Instance.SetMode(BattleType.ADVENTURE_ASSIST, new AssistedBattle(this));
        ExploreManager.Instance.SetEntrance(ExploreDefine.CHALLENGE_TYPE.ADVENTURE, new(static () => ExploreManager.Instance.OnGotoChallenge((int)ExploreDefine.CHALLENGE_TYPE.ADVENTURE, 0))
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

    /// <summary>Returns the player's last team in a tower.</summary>
    public List<long> GetBattleArray(int entrance) => m_data.GetBattleArray(entrance);
    public List<long> GetLastBattleArray() => LevelRow(m_fightfloor) is { } level ? GetBattleArray(level.own_id) : [];

    /// <summary>The floor of the latest fight that the player has started.</summary>
    public int GetLastFloorId() => m_fightfloor;
    /// <summary>The floor on which the player last started a fight together with a borrowed hero.</summary>
    public int GetLastAssistFloorId() => m_fightlastassistId;

    /// <summary>Whether there is a borrowed hero whom the player has not looked at yet.</summary>
    public bool GetHadAssistData() => m_data.GetHadNewAssistData();
    public List<AdventureAssistVo> GetAllAssistDataInAdventureOwnId(int ownId) => m_data.GetAllAssistDataInAdventureOwnId(ownId);
    public AdventureAssistVo? GetAssistDataById(int floorId) => m_data.GetAssistDataById(floorId);
    public bool GetHadAssistInAdventureOwnId(int ownId) => m_data.GetHadAssistInAdventureOwnId(ownId);
    public bool GetHadNewAssistantInAdventureOwnId(int ownId) => m_data.GetHadNewAssistantInAdventureOwnId(ownId);
    public bool GetHadFinAssistantInAdventureOwnId(int ownId) => m_data.GetHadFinAssistantInAdventureOwnId(ownId);

    /// <summary>Opens the window of a tower. If there is no tower with this ID, opens the list of towers.</summary>
    public void OpenAdventure(int entranceId)
    {
        if (GetEntranceData(entranceId) is { } entrance) Open(WndNameDefine.ADVENTURE_WND, entrance);
        else Open(WndNameDefine.ADVENTURE_ENTER_WND);
    }

    /// <summary>
    /// Called after a fight or a replay. Opens the tower at the floor of the fight. After the player's own fight, also offers the first-clear reward
    /// or, if there is none to claim, introduces a new hero whom the player can borrow.
    /// </summary>
    public void BackFormBattle(int levelId, bool isselfbattle)
    {
        if (!OpenTowerAt(levelId) || !isselfbattle) return;
        if (GetLevelPassRewardIsCanGetAndNotGet(levelId)) OfferPrize(levelId);
        else ShowNewAssistant();
    }

    /// <summary>
    /// Offers the first-clear reward, and selects the next floor when the reward's window closes. Otherwise, the player might fight and pay for the
    /// same floor again by mistake.
    /// </summary>
    static void OfferPrize(int levelId)
    {
        Open(WndNameDefine.COMMON_PASS_SUCCESS_WND, new CommonPassSuccessWndData(CommonPassSuccessWndData.Adventure, levelId));
        PopWindowManager.Instance.RunWhenClosed(WndNameDefine.COMMON_PASS_SUCCESS_WND,
            () => (Global.popWndMgr?.getWndByname(WndNameDefine.ADVENTURE_WND) as AdventureWnd)?.SelectFloorAfter(levelId));
    }

    public void BackFormAssistBattle(int levelId, bool isselfbattle)
    {
        if (OpenTowerAt(levelId)) DoShowAssistInfoWndByOutpostId(levelId);
    }

    /// <summary>Opens the tower at a floor. If the floor no longer exists, takes the player back to the town and returns false.</summary>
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

    public void BackFromAdventure() => WorldManager.Instance.ReturnToTown();

    public void ShowNewAssistant()
    {
        var id = m_newaddId;
        m_newaddId = 0;
        if (GetAssistDataById(id) is not null) Open(WndNameDefine.ADVENTURE_ASSISTANT_APPEAR_WND, id);
    }

    /// <summary>Opens the window that shows the heroes whom the player has borrowed in a tower.</summary>
    /// <param name="lastoutpostId">The ID of the floor whose hero is shown first. If it is 0, the window starts with a hero whom the player has not
    /// looked at yet.</param>
    public void DoShowAssistInfoWnd(int ownId, int lastoutpostId) =>
        Open(WndNameDefine.ADVENTURE_ASSISTANT_WND, new AdventureAssistantWndData(GetAllAssistDataInAdventureOwnId(ownId), lastoutpostId));

    public void DoShowAssistInfoWndByOutpostId(int outpostId)
    {
        if (LevelRow(outpostId) is { } level) DoShowAssistInfoWnd(level.own_id, outpostId);
    }
}
