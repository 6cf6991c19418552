namespace StandIn;

/// <summary>A guild. Changes are saved with the current request and sent to all members who are online.</summary>
public sealed partial class Guild(Game game, long id)
{
    const int StartProsperity = 200;

    /// <summary>Keys of the guild's values that are the same for all members.</summary>
    static readonly int[] sharedValueKeys =
    [
        GuildDefine.GUILD_LANGUAGE, GuildDefine.MEMBER_COUNT, GuildDefine.GUILD_LEVEL, GuildDefine.SILL, GuildDefine.GUILD_EXP, GuildDefine.GUILD_ACHIEVE,
        GuildDefine.GUILD_PROSPERITY, GuildDefine.GUILD_INSPIRE, GuildDefine.GUILD_MATERIALS, GuildDefine.HUNT_END, GuildDefine.SYMBOL,
    ];

    GuildRecord Record => State<GuildRecord>();

    public long Id => id;
    public Game Game => game;
    public string Name => Record.Name;
    public string Code => Record.Code;
    public string Notice => Record.Notice;
    /// <summary>The guild's log, newest entry first.</summary>
    public IReadOnlyList<GuildNote> Log => Record.Log;

    /// <summary>The members, in the order in which they joined.</summary>
    public IReadOnlyList<GuildMember> Members => Record.Members;
    public GuildMember Leader => Members.First(member => member.Position == 1);

    /// <summary>Returns a feature's saved data for this guild. The type can be any class with public fields.</summary>
    public T State<T>() where T : class, new() => game.Store.Get<T>($"guilds/{id}/{SavedName<T>.Value}");

    /// <summary>A value of the guild, by its key in <see cref="GuildDefine"/>. Changes are sent to all members.</summary>
    public long this[int key]
    {
        get => key == GuildDefine.MEMBER_COUNT ? Members.Count : Record.Numbers.GetValueOrDefault(key);
        set
        {
            value = Math.Min(value, kvobject.MaxOf((uint)key));
            if (this[key] == value) return;
            Record.Numbers[key] = value;
            Broadcast(kvobject.Of((uint)key, value));
        }
    }

    public guild_level_protoItem Level => game.Table<guild_level_proto>().FindById((int)this[GuildDefine.GUILD_LEVEL])!;

    IEnumerable<Role> Players => Members.Where(static member => !BotPlayers.Is(member.Role)).Select(member => game.Role(member.Role));

    public void Broadcast(base_message message)
    {
        foreach (var player in Players) player.Send(message);
    }

    public void Broadcast(params kvobject[] changes) => Broadcast(new guild_update_info_s2c(changes));

    public GuildMember? Find(long role) => Record.Members.Find(member => member.Role == role);

    public bool May(GuildMember member, GuildLimit power) => GuildPermissions.Has(game.Table<guild_pos_proto>(), member.Position, power);

    public bool May(GuildMember member, GuildMember other, GuildLimit power) =>
        GuildPermissions.May(game.Table<guild_pos_proto>(), member.Position, other.Position, power);

    public IEnumerable<Role> PlayersWith(GuildLimit power) =>
        Members.Where(member => !BotPlayers.Is(member.Role) && May(member, power)).Select(member => game.Role(member.Role));

    /// <summary>Returns everything that a member's client needs to know about the guild.</summary>
    public kvobject[] Attributes(GuildMember member) =>
    [
        .. sharedValueKeys.Select(key => kvobject.Of((uint)key, this[key])),
        kvobject.Of(GuildDefine.POSITION, member.Position), kvobject.Of(GuildDefine.GUILD_SCORE, member.Score),
        kvobject.Of(GuildDefine.NEEDHELP_COUNT, JobsFor(member.Role).Count()), kvobject.Of(GuildDefine.GUILD_ID, id),
        TextValue(GuildDefine.GUILD_NAME, Name), TextValue(GuildDefine.GUILD_CODE, Code), TextValue(GuildDefine.NOTICE, Notice),
    ];

    public gbase_info Summary() => new(id, Name, Code, this[GuildDefine.SYMBOL], (byte)this[GuildDefine.SILL], (byte)this[GuildDefine.GUILD_LANGUAGE], (byte)this[GuildDefine.GUILD_LEVEL],
        (int)this[GuildDefine.GUILD_EXP], (byte)Members.Count, Notice, (int)this[GuildDefine.GUILD_ACHIEVE], Leader.Role, game.Role(Leader.Role).Display().rolename);

    /// <summary>Changes the guild's name, short name or notice, and notifies all members.</summary>
    public void Write(int key, string text)
    {
        switch (key)
        {
            case GuildDefine.GUILD_NAME:
                text = PlayerNames.Normalize(text);
                Registry.Names.Take(text, id);
                Record.Name = text;
                break;
            case GuildDefine.GUILD_CODE:
                Registry.Codes.Take(text, id);
                Record.Code = text;
                break;
            default:
                Record.Notice = text = PlayerTexts.CleanUp(text);
                break;
        }
        Broadcast(TextValue(key, text));
    }

    static kvobject TextValue(int key, string text) => new() { key = (uint)key, value = text };

    public g_member_info Show(GuildMember member) =>
        new(member.Role, game.Role(member.Role).Display(), member.Position, member.Score, !Game.IsOver(member.ScoreDay, game.Today) ? member.DailyScore : 0);

    public void AddExperience(int experience)
    {
        var (level, sum) = (this[GuildDefine.GUILD_LEVEL], this[GuildDefine.GUILD_EXP] + experience);
        var table = game.Table<guild_level_proto>();
        while (table.FindById((int)level) is { } row && sum >= row.exp && table.FindById((int)level + 1) is not null) (level, sum) = (level + 1, sum - row.exp);
        // At the last level, limits the experience to that level's maximum.
        var hasGrown = level > this[GuildDefine.GUILD_LEVEL];
        (this[GuildDefine.GUILD_LEVEL], this[GuildDefine.GUILD_EXP]) = (level, Math.Min(sum, table.FindById((int)level)!.exp));
        if (hasGrown) Reach(GuildAction.Level, (int)level);
    }

    /// <summary>
    /// Adds an entry to the log. Each kind of event has a limit of its own. Otherwise, frequent ones such as raids and hunts would displace all others.
    /// </summary>
    public void AddLogEntry(GuildLogType type, params string[] words)
    {
        const int kept = 60;
        var log = Record.Log;
        log.Insert(0, new GuildNote(type, game.Now, words));
        if (log.Count(IsAlike) > kept) log.RemoveAt(log.FindLastIndex(IsAlike));

        bool IsAlike(GuildNote other) => LogKindOf(other.Type) == LogKindOf(type);
    }

    /// <summary>Returns the first type of the same kind: members, buildings, hunts, wars or raids.</summary>
    static GuildLogType LogKindOf(GuildLogType type) => type switch
    {
        < GuildLogType.OpenedPlot => GuildLogType.Joined,
        GuildLogType.OpenedPlot or GuildLogType.Built or GuildLogType.LostPlot or GuildLogType.Demolished => GuildLogType.OpenedPlot,
        GuildLogType.StartedHunt => GuildLogType.StartedHunt,
        < GuildLogType.WonRaid => GuildLogType.StartedWar,
        _ => GuildLogType.WonRaid,
    };

    /// <summary>Replaces the texts of the newest log entry of a type.</summary>
    void ReplaceLogEntry(GuildLogType type, string[] words)
    {
        var log = Record.Log;
        if (log.FindIndex(note => note.Type == type) is >= 0 and var index) log[index] = log[index] with { Arguments = words };
    }
}

public sealed record GuildNote([property: JsonPropertyName("News")] GuildLogType Type, int Time, [property: JsonPropertyName("Words")] string[] Arguments);

public sealed class GuildRecord
{
    public string Name = "", Code = "", Notice = "";
    /// <summary>The time when the current leader took over, in Unix seconds; 0 for the founder.</summary>
    [JsonPropertyName("LedSince")] public int LeaderSince;
    public SortedDictionary<int, long> Numbers = [];
    public List<GuildMember> Members = [];
    public List<Application> Applications = [];
    public List<GuildNote> Log = [];

    public sealed record Application(long Role, int Time);
}

public sealed class GuildMember
{
    public long Role;
    /// <summary>The member's position: the ID of a row in <see cref="guild_pos_proto"/>. 1 is the leader.</summary>
    public byte Position;
    public int Score;
    /// <summary>The score earned on <see cref="ScoreDay"/>.</summary>
    [JsonPropertyName("ScoreOfDay")] public int DailyScore;
    [JsonPropertyName("Day")] public int ScoreDay;

    /// <summary>Adds guild marks to the member's score.</summary>
    /// <param name="day">The day on which the member has earned them, in days since 1970.</param>
    public void AddScore(int marks, int day)
    {
        if (Game.IsOver(ScoreDay, day)) (ScoreDay, DailyScore) = (day, 0);
        (Score, DailyScore) = (Score + marks, DailyScore + marks);
    }
}

public static class GuildErrors
{
    public const int NoGuild = 280, NoPermission = 281, IsFull = 282, AlreadyInGuild = 283, NameIsTaken = 284,
        CodeIsTaken = 285, TooManyApplications = 286, LeaderCannotLeave = 287, GuildNotFound = 288, InvalidCode = Refusal.MixesAlphabets;
}

/// <summary>The index of all guilds, by name, by short name and by member.</summary>
public sealed class GuildRegistry
{
    public const string Name = "guilds";

    public long LastId = 100;
    public SortedDictionary<string, long> Names = [];
    public SortedDictionary<string, long> Codes = [];
    [JsonPropertyName("Homes")] public SortedDictionary<long, long> GuildsByMember = [];
    public bool HasTownGuilds;
    /// <summary>
    /// The current language of the names and notices of all guilds that simulated players have founded. These texts are translated when a player uses
    /// a different language.
    /// </summary>
    public ELanguage TownLanguage = ELanguage.EN;
}

public sealed partial class Role
{
    public Guild? Guild => Game.GuildRegistry.GuildsByMember.TryGetValue(id, out var guild) ? new Guild(Game, guild) : null;

    /// <summary>
    /// Returns the role's guild. Refuses if the role has no guild, or if its position in the guild does not include the given permission.
    /// </summary>
    public Guild GuildFor(GuildLimit? power = null)
    {
        var guild = Guild ?? throw new Refusal(GuildErrors.NoGuild);
        Refusal.If(power is { } needed && !guild.May(guild.Find(id)!, needed), GuildErrors.NoPermission);
        return guild;
    }

    /// <summary>
    /// Sends the role's new name, level or portrait to the guild's members. Also updates the plots that the role is guarding, since these plots show
    /// the same data.
    /// </summary>
    void SendProfileToGuild()
    {
        if (BotPlayers.Is(id) || Guild is not { } guild || guild.Find(id) is not { } member) return;
        guild.Broadcast(new guild_update_member_s2c(guild.Show(member)));
        foreach (var (pos, _) in guild.Commons.Plots.Where(plot => plot.Value.Watch?.Role == id)) guild.SendGuard(pos);
    }

    void AddGuildScore(int marks)
    {
        if (Guild is not { } guild || guild.Find(id) is not { } member) return;
        member.AddScore(marks, Game.Today);
        guild.Broadcast(new guild_update_member_s2c(guild.Show(member)));
        Send(new guild_update_info_s2c([kvobject.Of(GuildDefine.GUILD_SCORE, member.Score)]));
    }
}
