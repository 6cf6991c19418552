namespace StandIn.Tests;

sealed partial class PlayerBot
{
    readonly HashSet<string> seenNews = [];

    /// <summary>
    /// Returns everything that the player has seen for the first time since the last call. Each entry consists of a type and an ID, such as "hero
    /// 50101".
    /// </summary>
    public string[] TakeNews() => [.. WithRole(UnlockedContent).Where(seenNews.Add)];

    public static string KindOf(string news) => news[..news.IndexOf(' ')];

    static string[] UnlockedContent(Role role) =>
    [
        .. role.Game.Table<funcopen_proto>()._table.Select(static row => row.Number).Where(role.Has).Select(static function => $"function {function}"),
        .. role.Journey.Chapters.Where(stretch => role[RoleKey.Level] >= role.Game.Table<explore_chapter_proto>().FindById(stretch.Chapter)!.open_level[stretch.Difficulty - 1])
            .Select(static stretch => $"chapter {stretch.Chapter} of road {stretch.Difficulty}"),
        .. role.State<SeasonalEvents.JoinedEvents>().RunNumbers.Keys.Select(static act => $"event {act}"),
        .. role.State<TowerRecord>().LastPassedFloors.Select(static tower => $"floor {tower.Value}"),
        .. role.Journey.PassCounts.Keys.Select(static level => $"level {level}"),
        .. role.Handbook.Heroes.Select(static hero => $"hero {hero}"), .. role.Handbook.Robots.Select(static robot => $"robot {robot}"),
        .. role.State<AchievementProgress>().Tasks.Where(static task => task.IsClaimed).Select(static task => $"achievement {task.Id}"),
        .. role.Guild is { } guild ? role.Game.Table<guild_mall_proto>()._table.Where(row => row.level <= guild[GuildDefine.GUILD_LEVEL]).Select(static row => $"ware {row.id} of the guild") : [],
        .. role.Game.Get<Mall>().CurrentRareItem is { } rarity ? (string[])[$"rarity {rarity.id}"] : [],
        $"story {role.State<Story>().Stage}", $"Lamphouse {role.TownLevel}", $"bench {role.State<Workshop>().Makers.Count}", $"route {role.State<ExpeditionRecord>().MaxDifficulty}",
        $"league {role.State<ArenaProgress>().Grade}",
        $"stage {role.Game.Get<Recruiting>().CurrentPoolId}",
    ];
}
