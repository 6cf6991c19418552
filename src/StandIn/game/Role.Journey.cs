using Client;

namespace StandIn;

// On the road.
public sealed partial class Role
{
    public Journey Journey => State<Journey>();

    /// <summary>The run under way, or a refusal.</summary>
    public Run Run => Journey.Run ?? throw new Refusal(Refusal.NotThere);

    public explore_section_protoItem Level(int id) => Game.Table<explore_section_proto>().FindById(id) ?? throw new Refusal(Refusal.Failed);

    public Stretch? StretchOf(int chapter, int difficulty) => Journey.Chapters.Find(stretch => stretch.Chapter == chapter && stretch.Difficulty == difficulty);

    /// <summary>Its chapter has begun, and whatever comes before it is done.</summary>
    public bool IsOpen(explore_section_protoItem level) =>
        StretchOf(level.own_chapter, level.difficulty) is { } stretch
        && this[RoleKey.Level] >= Game.Table<explore_chapter_proto>().FindById(level.own_chapter)!.open_level[level.difficulty - 1]
        && (level.pre_task == 0 || stretch.Task == 0 || Journey.DoneTasks.Contains(level.pre_task));

    public int RoadNumber(string key) => Game.Table<explore_common_proto>().Find(key)?.value ?? 0;

    /// <summary>Gives what is won on the way, and notes it down for the run.</summary>
    public void Win(params rw[] rewards)
    {
        Receive(Mail.NoRoom, rewards);
        NoteTrophies(rewards);
    }

    public void NoteTrophies(rw[] rewards)
    {
        if (rewards.Length == 0) return;
        var trophies = Run.Trophies;
        explore_trophy[] won = [.. rewards.Select((reward, i) => new explore_trophy((ushort)(trophies.Count + i + 1), reward.protoid, reward.count, Game.Now))];
        trophies.AddRange(won);
        Send(new explore_trophy_add_s2c(won));
    }
}
