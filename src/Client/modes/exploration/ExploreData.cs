namespace Client;

/// <summary>The player's exploration progress, as received from the server.</summary>
public sealed class ExploreData
{
    public List<ExploreChapterQuestVo> m_chapterQuests { get; } = [];
    public Dictionary<int, ExploreSectionPassVo> m_sectionPassDatas { get; } = [];
    /// <summary>The heroes in the current exploration team.</summary>
    public List<BattleheroStatusVo> p_hero_status_list { get; } = [];
    /// <summary>The player's latest teams, one for each team size.</summary>
    public Dictionary<byte, ExploreRecordHeroVo> p_recordheros { get; } = [];
    byte m_is_in_explore;
    int m_last_enter_section;

    public void InitExploreData(explore_init_s2c msg)
    {
        Fill(msg.unlock_c_qs, msg.section_pass, msg.is_in_explore, msg.hero_list);
        p_recordheros.Clear();
        foreach (var record in msg.count_heroids) UpdateMemberCountHeroIds(record);
        m_last_enter_section = msg.last_enter_section;
    }

    /// <summary>Refreshes the data after a reconnect, except the latest teams and the latest level.</summary>
    public void ReInitExploreData(explore_reinit_s2c msg) => Fill(msg.unlock_c_qs, msg.section_pass, msg.is_in_explore, msg.hero_list);

    void Fill(explore_chapter_quest[] quests, explore_section_pass_data[] passes, byte isInExplore, battle_hero_status[] heroes)
    {
        m_chapterQuests.Clear();
        foreach (var quest in quests) AddChapterQuest(quest);
        m_sectionPassDatas.Clear();
        foreach (var pass in passes) AddSectionPass(pass);
        m_is_in_explore = isInExplore;
        ReSetAllHeros([.. heroes.Select(static hero => new BattleheroStatusVo(hero))]);
    }

    ExploreChapterQuestVo? Chapter(int chapter, int difficulty) =>
        m_chapterQuests.Find(quest => quest.p_chapter == chapter && quest.p_difficulty == difficulty);

    public void AddChapterQuest(explore_chapter_quest quest) => m_chapterQuests.Add(new ExploreChapterQuestVo(quest));
    public void UpdateChapterQuest(explore_chapter_quest_update_s2c msg) => Chapter(msg.chapter, msg.difficulty)?.UpdateCurQuest(msg.cur_quest);
    public void UpdateChapterPassRecvTag(explore_chapter_pass_recv_tag_update_s2c msg) => Chapter(msg.chapter, msg.difficulty)?.UpdateChapterPassRecvTag(msg.recv_tag);

    public bool GetChapterIsUnLockByTask(int chapter, int difficulty) => Chapter(chapter, difficulty) is not null;
    public bool GetChapterPassRewardIsHadGot(int chapter, int difficulty) => Chapter(chapter, difficulty)?.GetPassRewardIshadGot() == true;
    public bool GetChapterPassRewardCanGet(int chapter, int difficulty) => Chapter(chapter, difficulty)?.GetChapterPassRewardCanGet() == true;
    public int GetChapterPassRewardProgress(int chapter, int difficulty) => Chapter(chapter, difficulty)?.GetChapterPassRewardProgress() ?? 0;
    public int GetChapterCurrentTaskId(int chapter, int difficulty) => Chapter(chapter, difficulty)?.p_cur_quest ?? 0;

    public void AddSectionPass(explore_section_pass_data data) => m_sectionPassDatas[data.section] = new ExploreSectionPassVo(data);
    public void UpdateSectionPass(explore_section_pass_data data) => m_sectionPassDatas.GetValueOrDefault(data.section)?.UpdatePassCount(data.pass_count);
    public bool GetLevelIsPass(int level) => m_sectionPassDatas.GetValueOrDefault(level)?.p_pass_count > 0;

    /// <summary>Whether the level's chapter is unlocked and the task before the level is completed.</summary>
    public bool GetLevelIsUnLockByTask(int level) =>
        explore_section_proto.Instance.FindById(level) is { } row
        && Chapter(row.own_chapter, row.difficulty) is { } chapter
        && ExploreManager.Instance.GetChapterIsUnLockByLevel(row.own_chapter, row.difficulty)
        && chapter.GetIsTaskFinishId(row.pre_task);

    public void SetLastEnterSection(int level) => m_last_enter_section = level;
    public int GetLastEnterSection() => m_last_enter_section;

    /// <summary>
    /// Whether the player has an unfinished exploration level on the server. The level may be paused while the player is in the city.
    /// </summary>
    public bool GetIsInExplore() => m_is_in_explore == 1;
    public void UpdateIsInExploreUpdate(byte isInExplore) => m_is_in_explore = isInExplore;

    public void UpdateMemberCountHeroIds(explore_member_count_heroids record)
    {
        if (p_recordheros.TryGetValue(record.member_count, out var held)) held.UpdateRecordHero(record);
        else p_recordheros[record.member_count] = new ExploreRecordHeroVo(record);
    }

    /// <summary>Returns the player's latest team of this size. If there is none, returns the latest team of the next smaller size.</summary>
    public List<long> GetRecordHeroIds(byte count) =>
        p_recordheros.Where(record => record.Key <= count).OrderByDescending(static record => record.Key).Select(static record => record.Value.p_heroIds).FirstOrDefault() ?? [];

    public void ClearHeroStatus() => p_hero_status_list.Clear();

    public void ReSetAllHeros(List<BattleheroStatusVo> heroes)
    {
        ClearHeroStatus();
        p_hero_status_list.AddRange(heroes);
    }

    public List<BattleheroStatusVo> GetAllHeroStatusData() => p_hero_status_list;

    public bool GetHeroIsInExplore(long heroId)
    {
        // Uses a loop, because a lambda would allocate memory on each call. Lists call this method for every hero that scrolls into view.
        foreach (var hero in p_hero_status_list)
        {
            if (hero.p_heroid == heroId) return true;
        }
        return false;
    }
}
