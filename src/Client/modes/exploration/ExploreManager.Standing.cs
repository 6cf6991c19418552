using static Shared.ExploreDefine;

namespace Client;

// Chapters and levels: images, names and progress.
public sealed partial class ExploreManager
{
    const int CampTextCount = 5, MaxFloors = 3;

    public string CampPicture => $"codeLoad/{CurrentLandscape}Camp";

    public string RoadPicture => $"codeLoad/{CurrentLandscape}Lookout";

    string CurrentLandscape => LandscapeOf(SectionRow(m_sectiondata?.p_section ?? 0)?.own_chapter ?? 1) ?? "";

    public string CampTextKey => m_sectiondata is { } section ? CampTextKeyOn(section.p_section, section.GetCurrentFloorIndex()) : CampTextKeyOn(0, 0);

    /// <summary>The text key of the conversation at a camp. The text is never the same as on the previous floor or in the previous level.</summary>
    internal static string CampTextKeyOn(int level, int floor) =>
        (MaxFloors * level + floor) % CampTextCount is not 0 and var words ? $"Explore_CAMP_DES_STR_{words + 1}" : "Explore_CAMP_DES_STR";

    /// <summary>
    /// Returns the path of the image that shows the road to a level. The image depends on the level's chapter and on the light, which is different
    /// for each difficulty.
    /// </summary>
    internal static string LevelRoadPicture(explore_section_protoItem level, string light) =>
        $"codeLoad/explore/{LandscapeOf(level.own_chapter)}{char.ToUpperInvariant(light[0])}{light[1..]}";

    /// <summary>The chapter's name in image paths.</summary>
    static string? LandscapeOf(int chapter) => ChapterRow(chapter)?.bgicon is { } land ? land[(land.IndexOf('_') + 1)..] : null;

    static explore_section_protoItem? SectionRow(int level) => explore_section_proto.Instance.FindById(level);
    static explore_chapter_protoItem? ChapterRow(int chapter) => explore_chapter_proto.Instance.FindById(chapter);

    /// <summary>Whether the player has an unfinished level on the server. The level may be paused while the player is in the city.</summary>
    public bool GetIsInExplore() => m_data.GetIsInExplore();

    public int GetChapterUnLockStatu(int chapter, int difficulty) => (int)(
        !GetChapterIsOpen(chapter) ? EXPLORE_CHAPTER_LOCK_STATU.LOCK_BY_UNOPEN
        : !GetChapterIsUnLockByLevel(chapter, difficulty) ? EXPLORE_CHAPTER_LOCK_STATU.LOCK_BY_LEVEL
        : !m_data.GetChapterIsUnLockByTask(chapter, difficulty) ? EXPLORE_CHAPTER_LOCK_STATU.LOCK_BY_TASK
        : EXPLORE_CHAPTER_LOCK_STATU.OPEN);

    /// <summary>Returns the lock state of a difficulty. A difficulty is unlocked together with its first chapter.</summary>
    public int GetDifficultyUnLockStatu(int difficulty) => GetChapterUnLockStatu(GetMinChapter(), difficulty);

    public int GetMinChapter() => explore_chapter_proto.Instance._table.Select(static row => row.Number).DefaultIfEmpty(int.MaxValue).Min();
    public bool GetChapterIsOpen(int chapter) => ChapterRow(chapter)?.opentag == (int)EXPLORE_CHAPTER_OPEN_TAG.OPEN;

    public bool GetChapterIsUnLockByLevel(int chapter, int difficulty) =>
        ChapterRow(chapter)?.open_level is { } levels && difficulty >= 1 && difficulty <= levels.Count
        && MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) >= levels[difficulty - 1];

    public bool GetLevelIsOpen(int level) => m_data.GetLevelIsUnLockByTask(level);
    public bool GetLevelIsPass(int level) => m_data.GetLevelIsPass(level);

    /// <summary>The next level of the same chapter. 0 if there is none, or if it is locked or already won.</summary>
    public int LevelAfter(int level) =>
        SectionRow(level + 1)?.own_chapter == SectionRow(level)?.own_chapter && GetLevelIsOpen(level + 1) && !GetLevelIsPass(level + 1) ? level + 1 : 0;

    /// <summary>Whether a level is the last one of its chapter. The map shows such levels as a large tower.</summary>
    public bool IsLastOfChapter(int level) => SectionRow(level + 1)?.own_chapter != SectionRow(level)?.own_chapter;

    /// <summary>The last unlocked level of the chapter. If no level is unlocked, the first one. 0 if the chapter has no levels.</summary>
    public int GetChapterMaxOpenLevelId(int chapter, int difficulty) =>
        LastOpenLevel(row => row.own_chapter == chapter && row.difficulty == difficulty, OnCompareLevelId);

    public int GetChapterMaxOpenLevelIdByDifficulty(int difficulty) => LastOpenLevel(row => row.difficulty == difficulty, OnCompareChapterLevelId);

    public static int OnCompareLevelId(int one, int two) => (SectionRow(one)?.index ?? 0).CompareTo(SectionRow(two)?.index ?? 0);

    public static int OnCompareChapterLevelId(int one, int two) =>
        (SectionRow(one)?.own_chapter ?? 0).CompareTo(SectionRow(two)?.own_chapter ?? 0) is not 0 and var order ? order : OnCompareLevelId(one, two);

    int LastOpenLevel(Predicate<explore_section_protoItem> isMeant, Comparison<int> order)
    {
        int[] levels = [.. explore_section_proto.Instance._table.FindAll(isMeant).Select(static row => row.Number)];
        Array.Sort(levels, order);
        return levels.Skip(1).TakeWhile(GetLevelIsOpen).LastOrDefault(levels.FirstOrDefault());
    }

    public int GetChapterPassRewardStatu(int chapter, int difficulty) => (int)(
        GetChapterPassRewardIsHadGot(chapter, difficulty) ? EXPLORE_CHAPTER_PASSREEARD_RECV_STATU.HADGOT
        : GetChapterPassRewardCanGet(chapter, difficulty) ? EXPLORE_CHAPTER_PASSREEARD_RECV_STATU.CANGET
        : EXPLORE_CHAPTER_PASSREEARD_RECV_STATU.CANNOTGET);

    public bool GetChapterPassRewardIsHadGot(int chapter, int difficulty) => m_data.GetChapterPassRewardIsHadGot(chapter, difficulty);
    public bool GetChapterPassRewardCanGet(int chapter, int difficulty) => m_data.GetChapterPassRewardCanGet(chapter, difficulty);
    public int GetChapterPassRewardProgress(int chapter, int difficulty) => m_data.GetChapterPassRewardProgress(chapter, difficulty);
    public int GetChapterCurrentTaskId(int chapter, int difficulty) => m_data.GetChapterCurrentTaskId(chapter, difficulty);
    public List<long> GetRecordHeroIds(byte membercount) => m_data.GetRecordHeroIds(membercount);
    public void SetLastEnterSection(int level) => m_data.SetLastEnterSection(level);
    public int GetLastEnterSection() => m_data.GetLastEnterSection();

    /// <summary>Returns a level's number as the player sees it, such as "2-3".</summary>
    public string GetLevelShowStr(int level) => SectionRow(level) is { } row ? $"{ChapterRow(row.own_chapter)?.index}-{row.index}" : "";

    public string GetLevelShowStrWithDiffiCulty(int level) =>
        GetLevelShowStr(level) + Text("COMMON_KUOHAN_STR", Text(explore_difficulty_proto.Instance.FindById(SectionRow(level)?.difficulty ?? 0)?.name));

    public int GetCommnoValue(string commonkey) => explore_common_proto.Instance.Find(commonkey)?.value ?? 0;
}
