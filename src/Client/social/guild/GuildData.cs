/*
 * Holds the client's copy of the player's own guild. initData overwrites the fields from a full
 * message, except for p_hunt_end, which arrives through update. update applies a list of single
 * changes, each a key with a value, and publishes GUILD_UPDATE after the last one, so that
 * subscribers see the finished state. ApplyChange writes and getValue reads by the same keys, so a
 * new key belongs in both. The pending applications are edited by guild ID through the small
 * methods, which publish no event.
 */
namespace Client;

public sealed class GuildData
{
    /// <summary>The guild's ID. 0 if the player has no guild.</summary>
    public long p_guildid { get; set; }
    public string p_guildname { get; set; } = "";
    public string p_guildcode { get; set; } = "";
    public int p_position { get; set; }
    public string p_notice { get; set; } = "";
    /// <summary>The emblem as a single number. See <see cref="GuildEmblem"/>.</summary>
    public long p_symbol { get; set; }
    public int p_guild_level { get; set; }
    public int p_guild_exp { get; set; }
    public int p_member_count { get; set; }
    public int p_guild_achieve { get; set; }
    public int p_guild_language { get; set; }
    /// <summary>The IDs of the guilds that have not answered the player's application yet.</summary>
    public List<long> p_applied_guildids { get; set; } = [];
    public int p_applyCount { get; set; }
    public int p_needhelpCount { get; set; }
    public int p_prosperity { get; set; }
    public int p_inspire { get; set; }
    public int p_materials { get; set; }
    /// <summary>The end of the latest Storm Hunt, in Unix seconds.</summary>
    public int p_hunt_end { get; set; }
    public int p_sill { get; set; }
    public int p_score { get; set; }

    public void initData(guild_init_s2c msg)
    {
        p_guildid = msg.guildid;
        p_guildname = msg.guildname;
        p_guildcode = msg.guildcode;
        p_position = msg.position;
        p_notice = msg.notice;
        p_symbol = msg.symbol;
        p_guild_level = msg.guild_level;
        p_guild_exp = msg.guild_exp;
        p_member_count = msg.member_count;
        p_guild_achieve = msg.guild_achieve;
        p_guild_language = msg.guild_language;
        // Makes a new list, so that AddApplyList and DeleteList do not alter the message.
        p_applied_guildids = [.. msg.applied_guildids];
        p_applyCount = msg.be_applied_count;
        p_needhelpCount = msg.need_help_count;
        p_prosperity = msg.prosperity;
        p_inspire = msg.inspire;
        p_materials = msg.materials;
        p_sill = msg.guild_sill;
        p_score = msg.guild_score;
    }

    /// <summary>
    /// Replaces the same fields as the first message does, so values from before are not merged.
    /// </summary>
    public void reinitData(guild_reinit_s2c msg) => initData(msg);

    public void update(kvobject[] list)
    {
        foreach (var change in list) ApplyChange((int)change.key, change.value);
        // Published once per call, not once per change, and also when the list is empty.
        Event.GUILD_UPDATE.Publish(list);
    }

    /// <summary>
    /// Returns null for an unknown key. Numbers are boxed in their own type, so GUILD_ID and SYMBOL
    /// must be unboxed as long and the other numbers as int.
    /// </summary>
    public object? getValue(int key) => key switch
    {
        GuildDefine.GUILD_LANGUAGE => p_guild_language,
        GuildDefine.MEMBER_COUNT => p_member_count,
        GuildDefine.GUILD_LEVEL => p_guild_level,
        GuildDefine.POSITION => p_position,
        GuildDefine.SILL => p_sill,
        GuildDefine.GUILD_EXP => p_guild_exp,
        GuildDefine.GUILD_ACHIEVE => p_guild_achieve,
        GuildDefine.GUILD_SCORE => p_score,
        GuildDefine.NEEDHELP_COUNT => p_needhelpCount,
        GuildDefine.GUILD_PROSPERITY => p_prosperity,
        GuildDefine.GUILD_INSPIRE => p_inspire,
        GuildDefine.GUILD_MATERIALS => p_materials,
        GuildDefine.HUNT_END => p_hunt_end,
        GuildDefine.GUILD_ID => p_guildid,
        GuildDefine.SYMBOL => p_symbol,
        GuildDefine.GUILD_NAME => p_guildname,
        GuildDefine.GUILD_CODE => p_guildcode,
        GuildDefine.NOTICE => p_notice,
        _ => null,
    };

    /// <summary>
    /// Returns the list itself, not a copy, so a caller that changes it changes the guild's data.
    /// </summary>
    public List<long> GetApplyList() => p_applied_guildids;
    public bool HaveRepply(long guildid) => p_applied_guildids.Contains(guildid);
    /// <summary>
    /// Does not look for duplicates. DeleteList removes one entry per call, so an ID added twice
    /// would still be found by HaveRepply after one removal.
    /// </summary>
    public void AddApplyList(long guildid) => p_applied_guildids.Add(guildid);
    public void DeleteList(long guildid) => p_applied_guildids.Remove(guildid);

    /// <summary>
    /// A key without a case is ignored.
    /// </summary>
    void ApplyChange(int key, object? value)
    {
        switch (key)
        {
            case GuildDefine.GUILD_LANGUAGE: p_guild_language = Number(); break;
            case GuildDefine.MEMBER_COUNT: p_member_count = Number(); break;
            case GuildDefine.GUILD_LEVEL: p_guild_level = Number(); break;
            case GuildDefine.POSITION: p_position = Number(); break;
            case GuildDefine.SILL: p_sill = Number(); break;
            case GuildDefine.GUILD_EXP: p_guild_exp = Number(); break;
            case GuildDefine.GUILD_ACHIEVE: p_guild_achieve = Number(); break;
            case GuildDefine.GUILD_SCORE: p_score = Number(); break;
            case GuildDefine.NEEDHELP_COUNT:
                p_needhelpCount = Number();
                // Passes on a fall to 0 as well, so the notice is switched off when nobody needs
                // help any more.
                GuildManager.Instance.SetNoticeHadNew(p_needhelpCount > 0);
                break;
            case GuildDefine.GUILD_PROSPERITY: p_prosperity = Number(); break;
            case GuildDefine.GUILD_INSPIRE: p_inspire = Number(); break;
            case GuildDefine.GUILD_MATERIALS: p_materials = Number(); break;
            case GuildDefine.HUNT_END: p_hunt_end = Number(); break;
            // Needs 64 bits, because Number throws an OverflowException above 2,147,483,647. The
            // same holds for the symbol.
            case GuildDefine.GUILD_ID: p_guildid = Convert.ToInt64(value); break;
            case GuildDefine.SYMBOL: p_symbol = Convert.ToInt64(value); break;
            case GuildDefine.GUILD_NAME: p_guildname = Words(); break;
            case GuildDefine.GUILD_CODE: p_guildcode = Words(); break;
            case GuildDefine.NOTICE: p_notice = Words(); break;
        }

        // Accepts any numeric type and gives 0 for null. It runs just in the cases that call it,
        // so a text value such as the name is not parsed as a number.
        int Number() => Convert.ToInt32(value);
        // Turns null into an empty string before StripTags sees it.
        string Words() => TextRules.StripTags(Convert.ToString(value) ?? "");
    }
}
