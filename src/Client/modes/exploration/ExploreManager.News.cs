using static Client.ExploreDefine;

namespace Client;

// Where the road has something to play, and when the rest of it opens.
public sealed partial class ExploreManager
{
    /// <summary>A chapter to which the player has turned the map, and what was new then.</summary>
    ((int, byte) Place, (int, byte)? News)? m_turnedTo;

    /// <summary>Levels to play, or a reward to take.</summary>
    public bool HasNews(int chapter, int difficulty) =>
        GetChapterUnLockStatu(chapter, difficulty) == (int)EXPLORE_CHAPTER_LOCK_STATU.OPEN && !GetChapterPassRewardIsHadGot(chapter, difficulty);

    public bool HasNews(int chapter) => Difficulties(chapter).Any(difficulty => HasNews(chapter, difficulty));

    /// <summary>A level is in progress, a chapter's reward waits, or one has opened in which the player has not passed any level.</summary>
    public bool GetExploreTipShow() => GetIsInExplore() || Places().Any(place =>
        HasNews(place.Chapter, place.Difficulty) && (GetChapterPassRewardCanGet(place.Chapter, place.Difficulty) || !HasBegun(place.Chapter, place.Difficulty)));

    bool HasBegun(int chapter, int difficulty) => explore_section_proto.Instance._table.Exists(
        row => row.own_chapter == chapter && row.difficulty == difficulty && GetLevelIsPass(row.Number));

    /// <summary>The player's level for which a chapter waits; 0 when it is open, or waits for something else.</summary>
    public int LevelToOpen(int chapter, int difficulty) =>
        GetChapterUnLockStatu(chapter, difficulty) == (int)EXPLORE_CHAPTER_LOCK_STATU.LOCK_BY_LEVEL && ChapterRow(chapter)?.open_level.ElementAtOrDefault(difficulty - 1) is { } level ? level : 0;

    /// <summary>What somebody has to do before a chapter opens to him, in a few words; empty when it is open, or nobody can.</summary>
    public string WhyClosed(int chapter, int difficulty) => LevelToOpen(chapter, difficulty) is > 0 and var level ? Text("ACTIVELEVEL_STR", level)
        : GetChapterUnLockStatu(chapter, difficulty) == (int)EXPLORE_CHAPTER_LOCK_STATU.LOCK_BY_TASK ? ToWin(LastBefore(chapter, difficulty)) : "";

    /// <summary>Asks for a level that has not been won yet.</summary>
    public string ToWin(int level)
    {
        if (SectionRow(level) is not { } row || GetLevelIsPass(level)) return "";
        var words = Text("JUMP_103_DES", GetLevelShowStr(level));
        // As long as there is one road, it needs no name.
        if (row.difficulty == 1 && GetDifficultyUnLockStatu(2) != (int)EXPLORE_CHAPTER_LOCK_STATU.OPEN) return words;
        return $"{words} ({Text(explore_difficulty_proto.Instance.FindById(row.difficulty)?.name)})";
    }

    /// <summary>The end of the chapter before, or of the same one on the road before: each of both opens it.</summary>
    int LastBefore(int chapter, int difficulty)
    {
        var before = explore_chapter_proto.Instance._table.Find(row => row.index == ChapterRow(chapter)?.index - 1);
        var (own, road) = before is not null && (difficulty == 1 || GetChapterUnLockStatu(IdOf(before), difficulty) == (int)EXPLORE_CHAPTER_LOCK_STATU.OPEN)
            ? (IdOf(before), difficulty) : (chapter, difficulty - 1);
        return explore_section_proto.Instance._table.Where(row => row.own_chapter == own && row.difficulty == road).MaxBy(static row => row.index)?.Number ?? 0;
    }

    /// <summary>What a chapter says of the player's level: when it opens or, if it is done, when the next one of its road does.</summary>
    public string WaitText(int chapter, int difficulty)
    {
        if (LevelToOpen(chapter, difficulty) is > 0 and var own) return Text("ACTIVELEVEL_STR", own);
        var next = GetChapterPassRewardCanGet(chapter, difficulty) ? explore_chapter_proto.Instance._table.Find(row => row.index == ChapterRow(chapter)?.index + 1) : null;
        if (next is null || !WaitsForLevel(IdOf(next), difficulty)) return "";
        return Text("EXPLORE_CHAPTER_NEXT_STR", LevelToOpen(IdOf(next), difficulty));
    }

    /// <summary>What raises the player's own level most. New levels of the road do, as long as there are any.</summary>
    public string HowToGrow() => Text(
        explore_section_proto.Instance._table.Exists(row => GetLevelIsOpen(row.Number) && !GetLevelIsPass(row.Number)) ? "EXPLORE_HOW_TO_LEVEL_STR" : "EXPLORE_ONLY_TASKS_STR");

    /// <summary>And for nothing else.</summary>
    bool WaitsForLevel(int chapter, int difficulty) => m_data.GetChapterIsUnLockByTask(chapter, difficulty) && LevelToOpen(chapter, difficulty) > 0;

    static int IdOf(explore_chapter_protoItem row) => row.Number;

    /// <summary>The player has turned the map by hand.</summary>
    public void TurnTo(int chapter, byte difficulty) => m_turnedTo = ((chapter, difficulty), FirstNews());

    /// <summary>
    /// Where the map opens when a chapter has nothing to play: where something is new, on the easiest road that has it. Who has turned
    /// elsewhere stays there until that changes.
    /// </summary>
    public (int Chapter, byte Difficulty) InsteadOf(int chapter, byte difficulty)
    {
        if (HasNews(chapter, difficulty)) return (chapter, difficulty);
        var news = FirstNews();
        return m_turnedTo is { } turned && turned.News == news ? turned.Place : news ?? (chapter, difficulty);
    }

    (int, byte)? FirstNews() => Places().Where(place => HasNews(place.Chapter, place.Difficulty)).Select(static place => ((int, byte)?)place).FirstOrDefault();

    /// <summary>Every chapter of the plain road, then those of the harder ones.</summary>
    static IEnumerable<(int Chapter, byte Difficulty)> Places() =>
        from row in explore_chapter_proto.Instance._table
        let chapter = IdOf(row)
        from difficulty in Difficulties(chapter)
        orderby difficulty, row.index
        select (chapter, difficulty);

    static IEnumerable<byte> Difficulties(int chapter) => Enumerable.Range(1, ChapterRow(chapter)?.open_level.Count ?? 0).Select(static difficulty => (byte)difficulty);
}
