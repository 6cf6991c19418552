using System.Text.Json;

namespace Shared;

/// <summary>Generates the tasks of the pass event and the chapters of its story from pass.json.</summary>
[NotForScripts]
public sealed class PassRows : IRowGenerator
{
    /// <summary>
    /// Parts of task IDs. For example, the second task of the first chapter has the ID 811102: 800000 (the task type) + 11000 + 100 + 2.
    /// </summary>
    const int DayOffset = 10_000, StoryOffset = 11_000, IdsPerChapter = 100;
    const int PicturesOfFirstSheet = 4;

    public string File => "pass.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        var kinds = file.GetProperty("kinds");
        AddTasks(file.GetProperty("day"), DayOffset);
        foreach (var source in file.GetProperty("story").EnumerateObject())
        {
            var (number, chapter) = (int.Parse(source.Name, CultureInfo.InvariantCulture), source.Value);
            rows.Add("localization", $"PASS_STORY_{number}_NAME", chapter.Text("name"));
            rows.Add("linkage_step_proto", number, new
            {
                tasklist = AddTasks(chapter.GetProperty("tasks"), StoryOffset + number * IdsPerChapter), dayrate = file.Number("bonus"), comicstype = number > PicturesOfFirstSheet ? 2 : 1,
                comicsname = $"PASS_STORY_{number}_NAME", comicsicon = chapter.Text("picture"), openlevel = chapter.Number("from"),
            });
        }

        int[] AddTasks(JsonElement tasks, int first) =>
            [.. tasks.EnumerateArray().Select((task, index) => StoryRows.AddTask(rows, TASK_TYPE.ACTIVITY, first + index + 1, task, kinds.GetProperty(task.Text("do"))))];
    }
}
