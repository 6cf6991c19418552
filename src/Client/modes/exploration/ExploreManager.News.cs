using static Shared.ExploreDefine;

namespace Client;

// Finds the chapters that have something new, and the reasons why chapters are locked.
public sealed partial class ExploreManager
{
    /// <summary>The chapter that the player last selected (Place), and the first chapter that had a badge at that time (News).</summary>
    ((int, byte) Place, (int, byte)? News)? m_selectedByHand;

    /// <summary>Whether the chapter has levels to play or a reward to claim.</summary>
    public bool HasBadge(int chapter, int difficulty) =>
        GetChapterUnLockStatu(chapter, difficulty) == (int)EXPLORE_CHAPTER_LOCK_STATU.OPEN && !GetChapterPassRewardIsHadGot(chapter, difficulty);

    public bool HasBadge(int chapter) => Difficulties(chapter).Any(difficulty => HasBadge(chapter, difficulty));

    /// <summary>
    /// Whether the button for the exploration has a badge: a level is in progress, a chapter's reward can be claimed, or the player has not yet
    /// played in a newly unlocked chapter.
    /// </summary>
    public bool GetExploreTipShow() => GetIsInExplore() || AllChapters().Any(chapter =>
        HasBadge(chapter.Chapter, chapter.Difficulty) && (GetChapterPassRewardCanGet(chapter.Chapter, chapter.Difficulty) || !HasBegun(chapter.Chapter, chapter.Difficulty)));

    bool HasBegun(int chapter, int difficulty) => explore_section_proto.Instance._table.Exists(
        row => row.own_chapter == chapter && row.difficulty == difficulty && GetLevelIsPass(row.Number));

    /// <summary>The player level that unlocks a chapter. 0 if the chapter is already unlocked, or if something else locks it.</summary>
    public int UnlockLevel(int chapter, int difficulty) =>
        GetChapterUnLockStatu(chapter, difficulty) == (int)EXPLORE_CHAPTER_LOCK_STATU.LOCK_BY_LEVEL && ChapterRow(chapter)?.open_level.ElementAtOrDefault(difficulty - 1) is { } level ? level : 0;

    /// <summary>The requirement for unlocking a chapter. Empty if the chapter is already unlocked, or if it cannot be unlocked.</summary>
    public string LockReason(int chapter, int difficulty) => UnlockLevel(chapter, difficulty) is > 0 and var level ? Text("ACTIVELEVEL_STR", level)
        : GetChapterUnLockStatu(chapter, difficulty) == (int)EXPLORE_CHAPTER_LOCK_STATU.LOCK_BY_TASK ? WinLevelText(LastLevelBefore(chapter, difficulty)) : "";

    /// <summary>Returns the text that asks the player to win a level. Empty if the player has already won it.</summary>
    public string WinLevelText(int level)
    {
        if (SectionRow(level) is not { } row || GetLevelIsPass(level)) return "";
        var words = Text("JUMP_103_DES", GetLevelShowStr(level));
        // Names the difficulty only if the player has unlocked more than one.
        if (row.difficulty == 1 && GetDifficultyUnLockStatu(2) != (int)EXPLORE_CHAPTER_LOCK_STATU.OPEN) return words;
        return $"{words} ({Text(explore_difficulty_proto.Instance.FindById(row.difficulty)?.name)})";
    }

    /// <summary>
    /// The level that must be won to unlock a chapter. This is the last level of the previous chapter. However, if the previous chapter is itself
    /// locked at this difficulty, or if there is none, it is the last level of the same chapter at the next lower difficulty.
    /// </summary>
    int LastLevelBefore(int chapter, int difficulty)
    {
        var before = explore_chapter_proto.Instance._table.Find(row => row.index == ChapterRow(chapter)?.index - 1);
        var (own, road) = before is not null && (difficulty == 1 || GetChapterUnLockStatu(IdOf(before), difficulty) == (int)EXPLORE_CHAPTER_LOCK_STATU.OPEN)
            ? (IdOf(before), difficulty) : (chapter, difficulty - 1);
        return explore_section_proto.Instance._table.Where(row => row.own_chapter == own && row.difficulty == road).MaxBy(static row => row.index)?.Number ?? 0;
    }

    /// <summary>
    /// Returns a text with the player level that unlocks the chapter. If the chapter is already unlocked and its reward can be claimed, returns the
    /// text for the next chapter instead. Empty if the player's level is not the obstacle.
    /// </summary>
    public string NextUnlockText(int chapter, int difficulty)
    {
        if (UnlockLevel(chapter, difficulty) is > 0 and var level) return Text("ACTIVELEVEL_STR", level);
        var next = GetChapterPassRewardCanGet(chapter, difficulty) ? explore_chapter_proto.Instance._table.Find(row => row.index == ChapterRow(chapter)?.index + 1) : null;
        if (next is null || !WaitsForLevel(IdOf(next), difficulty)) return "";
        return Text("EXPLORE_CHAPTER_NEXT_STR", UnlockLevel(IdOf(next), difficulty));
    }

    /// <summary>
    /// A hint on how to reach a higher player level: by playing new levels of the exploration or, if there are none, by doing tasks.
    /// </summary>
    public string LevelUpHint() => Text(
        explore_section_proto.Instance._table.Exists(row => GetLevelIsOpen(row.Number) && !GetLevelIsPass(row.Number)) ? "EXPLORE_HOW_TO_LEVEL_STR" : "EXPLORE_ONLY_TASKS_STR");

    /// <summary>Whether a chapter is locked only because the player's level is too low.</summary>
    bool WaitsForLevel(int chapter, int difficulty) => m_data.GetChapterIsUnLockByTask(chapter, difficulty) && UnlockLevel(chapter, difficulty) > 0;

    static int IdOf(explore_chapter_protoItem row) => row.Number;

    public void RememberChapter(int chapter, byte difficulty) => m_selectedByHand = ((chapter, difficulty), FirstChapterWithBadge());

    /// <summary>
    /// Returns the given chapter if it has a badge, or else the first chapter with a badge. If there is none, returns a chapter that waits for a higher
    /// player level, since its page shows this level. However, if the player has already ignored this and selected a different chapter, returns the
    /// player's selection.
    /// </summary>
    public (int Chapter, byte Difficulty) ChapterToShow(int chapter, byte difficulty)
    {
        if (HasBadge(chapter, difficulty)) return (chapter, difficulty);
        var news = FirstChapterWithBadge();
        if (m_selectedByHand is { } turned && turned.News == news) return turned.Place;
        return news ?? (WaitsForLevel(chapter, difficulty) ? null : NextLockedChapter()) ?? (chapter, difficulty);
    }

    (int, byte)? FirstChapterWithBadge() =>
        AllChapters().Where(chapter => HasBadge(chapter.Chapter, chapter.Difficulty)).Select(static chapter => ((int, byte)?)chapter).FirstOrDefault();

    /// <summary>The chapter that unlocks at the lowest player level, or null if no chapter waits for a higher level.</summary>
    (int, byte)? NextLockedChapter() =>
        AllChapters().Where(chapter => WaitsForLevel(chapter.Chapter, chapter.Difficulty)).OrderBy(chapter => UnlockLevel(chapter.Chapter, chapter.Difficulty))
            .Select(static chapter => ((int, byte)?)chapter).FirstOrDefault();

    static IEnumerable<(int Chapter, byte Difficulty)> AllChapters() =>
        from row in explore_chapter_proto.Instance._table
        let chapter = IdOf(row)
        from difficulty in Difficulties(chapter)
        orderby difficulty, row.index
        select (chapter, difficulty);

    static IEnumerable<byte> Difficulties(int chapter) =>
        Enumerable.Range(1, ChapterRow(chapter)?.open_level.Count ?? 0).Select(static difficulty => (byte)difficulty);
}
