using System.Text.Json;

namespace Shared;

/// <summary>Generates the rows of battle scripts from scripts.json, which lists the steps of each script.</summary>
[NotForScripts]
public sealed class ScriptRows : IRowGenerator
{
    const int MaxSteps = 100, NoDelay = -1;

    public string File => "scripts.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        foreach (var (number, script) in file.EnumerateObject().Index())
        {
            var (first, count) = ((number + 1) * MaxSteps, script.Value.GetArrayLength());
            if (count is 0 or > MaxSteps) throw new InvalidDataException($"script {script.Name} has {count} steps");
            rows.Add("scenario_trigger", script.Name, first);
            foreach (var (index, step) in script.Value.EnumerateArray().Index())
                rows.Add("scenario_proto", first + index, new { optcode = step.GetString(), nexttime = NoDelay, nextid = index + 1 < count ? first + index + 1 : 0 });
        }
    }
}
