namespace StandIn;

public sealed partial class Role
{
    public Journey Journey => State<Journey>();

    /// <summary>The team's current run through a level. Refuses the request if there is none.</summary>
    public Run Run => Journey.Run ?? throw new Refusal(Refusal.NotFound);

    public explore_section_protoItem Level(int id) => Game.Table<explore_section_proto>().GetOrRefuse(id);

    public ChapterProgress? ProgressIn(int chapter, int difficulty) =>
        Journey.Chapters.Find(progress => progress.Chapter == chapter && progress.Difficulty == difficulty);

    /// <summary>
    /// Whether the player can enter an exploration level. Its chapter must have begun, the player must have reached the chapter's minimum level, and
    /// the task that unlocks the exploration level must be done.
    /// </summary>
    public bool IsOpen(explore_section_protoItem level) =>
        ProgressIn(level.own_chapter, level.difficulty) is { } progress
        && this[RoleKey.Level] >= Game.Table<explore_chapter_proto>().FindById(level.own_chapter)!.open_level[level.difficulty - 1]
        && (level.pre_task == 0 || progress.Task == 0 || Journey.DoneTasks.Contains(level.pre_task));

    public int ExplorationSetting(string key) => Game.Table<explore_common_proto>().Find(key)?.value ?? 0;

    /// <summary>Gives rewards that were won during an exploration, and adds them to the trophies of the run.</summary>
    public void Win(params rw[] rewards)
    {
        Receive(Mail.NoRoom, rewards);
        RecordTrophies(rewards);
    }

    public void RecordTrophies(rw[] rewards)
    {
        if (rewards.Length == 0) return;
        List<explore_trophy> trophies = Run.Trophies, won = [], more = [];
        foreach (var reward in rewards)
        {
            // Combines trophies of the same item into one entry.
            if (trophies.FindIndex(held => held.item_protoid == reward.protoid) is >= 0 and var index)
                more.Add(trophies[index] = new explore_trophy(trophies[index].index, reward.protoid, trophies[index].item_count + reward.count, Game.Now));
            else
            {
                trophies.Add(new explore_trophy((ushort)(trophies.Count + 1), reward.protoid, reward.count, Game.Now));
                won.Add(trophies[^1]);
            }
        }
        if (won.Count > 0) Send(new explore_trophy_add_s2c([.. won]));
        if (more.Count > 0) Send(new explore_trophy_update_s2c([.. more]));
    }
}
