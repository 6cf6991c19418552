using System.Text.Json;

namespace Shared;

/// <summary>Generates the carnival's days, tasks and rewards from carnival.json.</summary>
[NotForScripts]
public sealed class CarnivalRows : IRowGenerator
{
    /// <summary>Each day has its own range of task IDs. The two daily rewards have fixed positions in this range.</summary>
    const int TaskIdsPerDay = 100, PrizeOffset = 91, SecondPrizeOffset = 92;
    /// <summary>
    /// To earn a daily reward, the player must complete an additional task: finish a number of the day's tasks. The constants are this number and the
    /// type of the additional task.
    /// </summary>
    const int TasksForPrize = 3, CompletedTasksType = 48;

    public string File => "carnival.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        foreach (var tent in file.EnumerateObject())
        {
            var first = int.Parse(tent.Name, CultureInfo.InvariantCulture) * TaskIdsPerDay;
            rows.Add("localization", $"CARNIVAL_{tent.Name}_NAME", tent.Value.GetProperty("name"));
            rows.Add("novice_proto", tent.Name, new
            {
                taskdes = $"CARNIVAL_{tent.Name}_NAME",
                detailtask = tent.Value.GetProperty("tasks").EnumerateArray().Select((task, index) => StoryRows.AddTask(rows, TASK_TYPE.ACTIVITY, first + index + 1, task, task)).ToArray(),
                normaltask = AddPrize(PrizeOffset, "prize", "CARNIVAL_PRIZE_NAME"),
                advancetask = AddPrize(SecondPrizeOffset, "second", "CARNIVAL_SECOND_NAME"),
            });

            int AddPrize(int number, string things, string name)
            {
                var id = (int)TASK_TYPE.ACTIVITY * StoryRows.TaskIdsPerType + first + number;
                rows.Add("quest_proto", id, new { type = (int)TASK_TYPE.ACTIVITY, desType = CompletedTasksType, maxval = TasksForPrize, reward = tent.Value.GetProperty(things), collect_name = name });
                return id;
            }
        }
    }
}
