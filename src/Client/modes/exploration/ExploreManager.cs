namespace Client;

/// <summary>Exploration. Nobody is out yet.</summary>
public sealed partial class ExploreManager : BaseManager<ExploreManager>
{
    public bool GetHeroIsInExplore(long heroId) => false;

    /// <summary>A level is under way.</summary>
    public bool GetIsInExplore() => false;

    /// <summary>One of the challenges has news.</summary>
    public bool GetChallengeEntranceTipShow() => false;

    /// <summary>Opens the way out of the town.</summary>
    /// <param name="type">1 explores.</param>
    public void OnGotoChallenge(int type, int level) => FlyWordManager.Instance.showNotOpen();

    /// <summary>Opens a level, or the place to which the player has come.</summary>
    public void OnJumpGotoExplore(int level) => OnGotoChallenge(1, level);

    public void OnJumpGotoExploreChapterId(int chapter, int difficulty) => OnGotoChallenge(1, 0);

    public void OnJumpGotoExploreDifficulty(int difficulty) => OnGotoChallenge(1, 0);

    public bool GetLevelIsOpen(int level) => false;

    /// <summary>1 when the player may enter.</summary>
    public int GetChapterUnLockStatu(int chapter, int difficulty) => 0;

    public int GetDifficultyUnLockStatu(int difficulty) => 0;

    /// <summary>A level by its numbers: "2-3".</summary>
    public string GetLevelShowStr(int level) =>
        explore_section_proto.Instance.FindById(level) is { } row ? $"{explore_chapter_proto.Instance.FindById(row.own_chapter)?.index}-{row.index}" : "";

    battle_location[] lastTeam = [];

    /// <summary>The explorers with their moods.</summary>
    public List<BattleheroStatusVo> GetAllHeroStatusData() => [];

    /// <summary>The line-up of the latest fight on the way.</summary>
    public IReadOnlyList<battle_location> GetRecordBattleHeroData() => lastTeam;

    public void RecordBattleHeroData(IEnumerable<battle_location> team) => lastTeam = [.. team];

    /// <summary>Offers to end the exploration in which a hero is.</summary>
    public void ShowCallBackTip() => DialogManager.Instance.ShowCommonDialog(new DialogArgs
    {
        info = LanguageManager.Instance.getLanStr("HEROSTATTU_EXPLORE_STR"),
        btnLeftFunc = _ => send_explore_quit_c2s(),
    });

    /// <summary>The player wants to leave the level. There is none to lose yet, so nobody is asked.</summary>
    public void QuitExplore() => WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);

    /// <summary>The heroes who are out.</summary>
    public List<BaseData> GetAllInExploreHeroDatas() => [];

    /// <summary>How many of a find the explorers carry.</summary>
    public int GetEquipedStuffCount(int stuff) => 0;

    /// <summary>Offers to bring a hero back to life who fell while out.</summary>
    public void ShowQuickReliveTip(long heroId) { }

    /// <summary>Presents the finds that the explorers have brought for the first time.</summary>
    public void ShowNewStuff() { }
}
