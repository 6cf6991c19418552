using static Client.ExploreDefine;

namespace Client;

// Finds the chapters that have something new, and the reasons why chapters are locked.
public sealed partial class ExploreManager
{
    /// <summary>The chapter that the player has selected, and the first chapter that had a badge at that time.</summary>
    ((int, byte) Place, (int, byte)? News)? m_selectedByHand;

    /// <summary>Whether the chapter has levels to play or a reward to claim.</summary>
    public bool HasBadge(int chapter, int difficulty) =>
        GetChapterUnLockStatu(chapter, difficulty) == (int)EXPLORE_CHAPTER_LOCK_STATU.OPEN && !GetChapterPassRewardIsHadGot(chapter, difficulty);

    public bool HasBadge(int chapter) => Difficulties(chapter).Any(difficulty => HasBadge(chapter, difficulty));

    /// <summary>
    /// Whether the button for the exploration has a badge: a level is in progress, a chapter's reward can be claimed, or the player has not yet
    /// played in a newly opened chapter.
    /// </summary>
    public bool GetExploreTipShow() => GetIsInExplore() || Places().Any(place =>
        HasBadge(place.Chapter, place.Difficulty) && (GetChapterPassRewardCanGet(place.Chapter, place.Difficulty) || !HasBegun(place.Chapter, place.Difficulty)));

    bool HasBegun(int chapter, int difficulty) => explore_section_proto.Instance._table.Exists(
        row => row.own_chapter == chapter && row.difficulty == difficulty && GetLevelIsPass(row.Number));

    /// <summary>The player level that unlocks a chapter. 0 if the chapter is open or something else locks it.</summary>
    public int UnlockLevel(int chapter, int difficulty) =>
        GetChapterUnLockStatu(chapter, difficulty) == (int)EXPLORE_CHAPTER_LOCK_STATU.LOCK_BY_LEVEL && ChapterRow(chapter)?.open_level.ElementAtOrDefault(difficulty - 1) is { } level ? level : 0;

    /// <summary>The requirement for unlocking a chapter. Empty if the chapter is open or cannot be unlocked.</summary>
    public string LockReason(int chapter, int difficulty) => UnlockLevel(chapter, difficulty) is > 0 and var level ? Text("ACTIVELEVEL_STR", level)
        : GetChapterUnLockStatu(chapter, difficulty) == (int)EXPLORE_CHAPTER_LOCK_STATU.LOCK_BY_TASK ? WinLevelText(LastBefore(chapter, difficulty)) : "";

    /// <summary>Returns the text of the task to win a level. Empty if the level has been won.</summary>
    public string WinLevelText(int level)
    {
        if (SectionRow(level) is not { } row || GetLevelIsPass(level)) return "";
        var words = Text("JUMP_103_DES", GetLevelShowStr(level));
        // Names the difficulty only if the player has unlocked more than one.
        if (row.difficulty == 1 && GetDifficultyUnLockStatu(2) != (int)EXPLORE_CHAPTER_LOCK_STATU.OPEN) return words;
        return $"{words} ({Text(explore_difficulty_proto.Instance.FindById(row.difficulty)?.name)})";
    }

    /// <summary>
    /// The level whose win unlocks a chapter: the last one of the previous chapter, or of the same chapter at the easier difficulty.
    /// </summary>
    int LastBefore(int chapter, int difficulty)
    {
        var before = explore_chapter_proto.Instance._table.Find(row => row.index == ChapterRow(chapter)?.index - 1);
        var (own, road) = before is not null && (difficulty == 1 || GetChapterUnLockStatu(IdOf(before), difficulty) == (int)EXPLORE_CHAPTER_LOCK_STATU.OPEN)
            ? (IdOf(before), difficulty) : (chapter, difficulty - 1);
        return explore_section_proto.Instance._table.Where(row => row.own_chapter == own && row.difficulty == road).MaxBy(static row => row.index)?.Number ?? 0;
    }

    /// <summary>
    /// The player level that unlocks the chapter or, if the chapter's reward can be claimed, the next chapter. Empty if no player level is missing.
    /// </summary>
    public string NextUnlockText(int chapter, int difficulty)
    {
        if (UnlockLevel(chapter, difficulty) is > 0 and var own) return Text("ACTIVELEVEL_STR", own);
        var next = GetChapterPassRewardCanGet(chapter, difficulty) ? explore_chapter_proto.Instance._table.Find(row => row.index == ChapterRow(chapter)?.index + 1) : null;
        if (next is null || !WaitsForLevel(IdOf(next), difficulty)) return "";
        return Text("EXPLORE_CHAPTER_NEXT_STR", UnlockLevel(IdOf(next), difficulty));
    }

    /// <summary>A hint on how to reach a higher player level: new levels, or tasks if there are none.</summary>
    public string StrengthTip() => Text(
        explore_section_proto.Instance._table.Exists(row => GetLevelIsOpen(row.Number) && !GetLevelIsPass(row.Number)) ? "EXPLORE_HOW_TO_LEVEL_STR" : "EXPLORE_ONLY_TASKS_STR");

    /// <summary>Whether only the player's level locks a chapter.</summary>
    bool WaitsForLevel(int chapter, int difficulty) => m_data.GetChapterIsUnLockByTask(chapter, difficulty) && UnlockLevel(chapter, difficulty) > 0;

    static int IdOf(explore_chapter_protoItem row) => row.Number;

    public void RememberChapter(int chapter, byte difficulty) => m_selectedByHand = ((chapter, difficulty), FirstBadge());

    /// <summary>
    /// Returns the chapter to show. If the given chapter has no badge, this is the first chapter that has one, starting with the easiest difficulty.
    /// A chapter that the player has selected stays until the first chapter with a badge changes.
    /// </summary>
    public (int Chapter, byte Difficulty) ChapterToShow(int chapter, byte difficulty)
    {
        if (HasBadge(chapter, difficulty)) return (chapter, difficulty);
        var news = FirstBadge();
        return m_selectedByHand is { } turned && turned.News == news ? turned.Place : news ?? (chapter, difficulty);
    }

    (int, byte)? FirstBadge() => Places().Where(place => HasBadge(place.Chapter, place.Difficulty)).Select(static place => ((int, byte)?)place).FirstOrDefault();

    static IEnumerable<(int Chapter, byte Difficulty)> Places() =>
        from row in explore_chapter_proto.Instance._table
        let chapter = IdOf(row)
        from difficulty in Difficulties(chapter)
        orderby difficulty, row.index
        select (chapter, difficulty);

    static IEnumerable<byte> Difficulties(int chapter) => Enumerable.Range(1, ChapterRow(chapter)?.open_level.Count ?? 0).Select(static difficulty => (byte)difficulty);
}
