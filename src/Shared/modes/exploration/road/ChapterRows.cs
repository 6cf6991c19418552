using System.Text.Json;

namespace Shared;

/// <summary>Generates the rows of chapters, levels, floors and tasks from chapters.json.</summary>
[NotForScripts]
public sealed class ChapterRows : IRowGenerator
{
    const int StaminaCost = 6, LaterStaminaCost = 8, FirstLaterChapter = 4, FirstLongChapter = 6;
    /// <summary>
    /// The rewards of each difficulty start this many chapters ahead of those of the previous difficulty. For example, the first chapter at the
    /// second difficulty pays as much as the fourth chapter at the first difficulty.
    /// </summary>
    const int DifficultyChapterOffset = 3;
    const int CardOffset = 100_000, ShardOffset = 200_000, FirstShardHero = 40_001, HeroIdStep = 100, ShardsPerDifficulty = 10;
    const int TaskOffset = 100_000, BetweenTaskOffset = 50, LevelJumpOffset = (int)TASK_JUMPTYPE.EXPLORE_GROUP * 100_000;

    /// <summary>
    /// The player level that unlocks each chapter, by difficulty. The levels are chosen so that a new chapter opens almost every week.
    /// </summary>
    static readonly int[][] unlockLevels = [[0, 4, 11, 18, 25, 32, 39, 46], [15, 19, 26, 33, 40, 47, 54, 61], [30, 36, 43, 50, 57, 64, 69, 75]];

    /// <summary>
    /// The essence that the player gets for completing a level, per point of stamina that the level costs. The index is the number of the chapter
    /// (counted from 0), plus three for each higher difficulty. Together with the essence from fights, completing an exploration level seven times
    /// pays for training a hero to the next level.
    /// </summary>
    static readonly int[] essence = [6, 5, 5, 5, 6, 8, 11, 15, 16, 17, 18, 20, 22, 25];

    public string File => "chapters.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        var floors = new FloorRows(rows, file.GetProperty("floors"));
        foreach (var source in file.GetProperty("chapters").EnumerateObject())
            new Chapter(rows, floors, int.Parse(source.Name, CultureInfo.InvariantCulture), source.Value).Make();
    }

    sealed class Chapter(GeneratedRows rows, FloorRows floors, int number, JsonElement source)
    {
        readonly int levels = Road.LevelsOf(number);

        int PreviousLevelCount => Enumerable.Range(1, number - 1).Sum(Road.LevelsOf);

        public void Make()
        {
            int[] difficulties = [.. Enumerable.Range(1, Road.Difficulties)];
            int[][] tasks = [.. difficulties.Select(MakeLevels)];
            rows.Add("explore_chapter_proto", number, new
            {
                title_key = $"CHAPTER_{number}_NAME", des_key = $"CHAPTER_{number}_DES", index = number, opentag = (int)ExploreDefine.EXPLORE_CHAPTER_OPEN_TAG.OPEN,
                tasks, task_progress = tasks.Select(chain => chain.Select((_, i) => 1000 * (i + 1) / chain.Length - 1000 * i / chain.Length)),
                rewards = difficulties.Select(Reward),
                open_level = unlockLevels.Select(road => road[number - 1]),
                pos_type = difficulties.Select(_ => levels == 3 ? 1 : 2), bgicon = $"land_{source.GetProperty("land").GetString()}",
            });
        }

        /// <summary>The levels take turns with the chapter's landscapes.</summary>
        string LandOf(int level)
        {
            var lands = source.GetProperty("lands");
            return $"land_{lands[(level - 1) % lands.GetArrayLength()].GetString()}";
        }

        int[] Reward(int difficulty) => difficulty == 1
            ? [CardOffset + source.GetProperty("joins").GetInt32(), 1]
            : [ShardOffset + FirstShardHero + HeroIdStep * number, ShardsPerDifficulty * (difficulty - 1)];

        /// <summary>Creates the chapter's levels and their tasks.</summary>
        /// <returns>The IDs of the tasks, in order.</returns>
        int[] MakeLevels(int difficulty)
        {
            var tasks = new List<int>();
            for (var index = 1; index <= levels; index++)
            {
                var level = Road.Level(difficulty, number, index);
                AddLevel(level, difficulty, index, tasks.LastOrDefault());
                tasks.Add(AddTask(difficulty, index, TaskDefine.TaskType.EXPLORE_SETION, level, LevelJumpOffset + level));
                if (difficulty == 1 && TaskAfter(index) is var (kind, what)) tasks.Add(AddTask(difficulty, BetweenTaskOffset + index, kind, what, 0));
            }
            return [.. tasks];
        }

        void AddLevel(int level, int difficulty, int index, int pre_task)
        {
            var isLast = index == levels;
            var phy_cost = (number < FirstLaterChapter ? StaminaCost : LaterStaminaCost) + 2 * (difficulty - 1);
            // The amount of stamina on which the level's rewards are based. For a chapter's last level, this is twice the stamina that the level
            // costs.
            var worth = isLast ? 2 * phy_cost : phy_cost;
            var textLevel = Road.Level(1, number, index);
            var stretch = number - 1 + DifficultyChapterOffset * (difficulty - 1);
            rows.Add("explore_section_proto", level, new
            {
                own_chapter = number, index, difficulty, title_key = $"LEVEL_{textLevel}_NAME", des_key = $"LEVEL_{textLevel}_DES", pre_task, phy_cost,
                rewards = new object[][] { [ResourceTypeDefine.EXPRES, worth],
                    [ResourceTypeDefine.ESSENCE, essence[stretch] * worth] }.Concat(ChestRows.Of(PreviousLevelCount + index + difficulty, stretch, worth, source.GetProperty("remedies"))),
                floors = floors.Add(level, Road.Level(1, number, (index + difficulty - 2) % levels + 1), number == 1 ? 1 : number < FirstLongChapter ? 2 : 3, difficulty),
                maxjoin_num = number == 1 && difficulty == 1 ? 3 : number < FirstLongChapter ? 4 : 5, bg_sound = $"BGM_Road_{number}.mp3",
                // Higher difficulties only have dialogues at the start and the end of a chapter.
                first_enter_dialogId = difficulty == 1 || index == 1 ? level * 10 + 1 : 0,
                enter_dialogId = difficulty == 1 ? level * 10 + 2 : 0,
                dialogId = difficulty == 1 || isLast ? level * 10 + 3 : 0,
                land = LandOf(index),
            });
            rows.Add("quest_goto_proto", LevelJumpOffset + level, new { type = (int)TASK_JUMPTYPE.EXPLORE_GROUP, parame = new[] { level } });
        }

        (TaskDefine.TaskType Kind, int What)? TaskAfter(int level)
        {
            if (!source.TryGetProperty("after", out var after) || !after.TryGetProperty($"{level}", out var task)) return null;
            return task.TryGetProperty("talk", out var talk) ? (TaskDefine.TaskType.DIALOG, talk.GetInt32()) : (TaskDefine.TaskType.EXPLORE_BOX, task.GetProperty("box").GetInt32());
        }

        int AddTask(int difficulty, int index, TaskDefine.TaskType kind, int what, int jump_id)
        {
            var id = TaskOffset + 1_000 * number + 100 * difficulty + index;
            var text = kind == TaskDefine.TaskType.EXPLORE_SETION ? $"LEVEL_{Road.Level(1, number, index)}" : $"QUEST_{id}";
            rows.Add("quest_proto", id, new
            {
                type = (int)TASK_TYPE.MAIN_TASK, desType = (int)kind, param = new[] { what }, maxval = 1, jump_id,
                collect_name = text + "_NAME", word_description = text + "_DES", icon = "thing_beacon_ember",
            });
            return id;
        }
    }
}
