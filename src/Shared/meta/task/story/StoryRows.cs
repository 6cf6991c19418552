/*
 * Writes a step_quest_proto row for each stage and a quest_proto row for each task, together with
 * their texts. Make numbers the tasks within their stage, and AddTask turns this number into the
 * final ID and returns it for the stage's tasklist. PassRows also calls AddTask with its own
 * numbers, so changes there affect the pass event too.
 */
using System.Text.Json;

namespace Shared;

/// <summary>Generates the stages of the town's story, their tasks and the side tasks from story.json.</summary>
[NotForScripts]
public sealed class StoryRows : IRowGenerator
{
    internal const int TaskIdsPerType = 100_000;
    const int TaskIdsPerStage = 100, JumpIdsPerKind = 100_000;

    public string File => "story.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        var kinds = file.GetProperty("kinds");
        foreach (var source in file.GetProperty("stages").EnumerateObject())
        {
            var (number, stage) = (int.Parse(source.Name, CultureInfo.InvariantCulture), source.Value);
            rows.Add("localization", $"STAGE_{number}_NAME", stage.GetProperty("name"));
            rows.Add("step_quest_proto", number, new
            {
                name = $"STAGE_{number}_NAME", icon = stage.GetProperty("picture"), rewards = stage.GetProperty("gives"), tasklist = AddTasks("tasks", TASK_TYPE.STAGE),
            });
            // Called only for the rows that it adds. The returned IDs are dropped, so tasklist
            // doesn't contain side tasks.
            AddTasks("extras", TASK_TYPE.BRANCH);

            // The second task of stage 3 gets the number 3 * 100 + 2 = 302. A 101st task would get
            // 401, which belongs to stage 4. A missing list gives an empty array.
            int[] AddTasks(string list, TASK_TYPE type) => stage.TryGetProperty(list, out var tasks)
                ? [.. tasks.EnumerateArray().Select((task, index) => AddTask(rows, type, number * TaskIdsPerStage + index + 1, task, kinds.GetProperty(task.GetProperty("do").GetString()!)))]
                : [];
        }
    }

    /// <param name="number">The task's number within its type.</param>
    /// <param name="kind">Defines what the task counts and where its button leads.</param>
    internal static int AddTask(GeneratedRows rows, TASK_TYPE type, int number, JsonElement task, JsonElement kind)
    {
        var id = (int)type * TaskIdsPerType + number;
        var of = task.Number("of");
        var hasName = task.TryGetProperty("name", out var name);
        if (hasName) rows.Add("localization", $"QUEST_{id}_NAME", name);
        rows.Add("localization", $"QUEST_{id}_DES", task.GetProperty("says"));
        // If "to" is 3 and "of" is 25, jump_id is 3 * 100000 + 25 = 300025. A kind without "to"
        // supplies "jump" instead. If "of" is 0, param stays empty. The task's own icon takes
        // precedence over that of its kind.
        rows.Add("quest_proto", id, new
        {
            type = (int)type, desType = kind.Number("deed"), param = of == 0 ? [] : new[] { of }, maxval = task.Number("times", 1), reward = task.GetProperty("gives"),
            collect_name = hasName ? $"QUEST_{id}_NAME" : "", word_description = $"QUEST_{id}_DES", icon = (task.TryGetProperty("icon", out var icon) ? icon : kind.GetProperty("icon")).GetString(),
            jump_id = kind.TryGetProperty("to", out var destination) ? destination.GetInt32() * JumpIdsPerKind + of : kind.Number("jump"),
        });
        return id;
    }
}
