using System.Text.Json;

namespace Shared;

/// <summary>Generates the table rows of all crops and of their models from crops.json. Each crop has a young and a ripe model.</summary>
[NotForScripts]
public sealed class CropRows : IRowGenerator
{
    const int FirstModel = 400_000, RipeModelOffset = 1, BuildingModelType = 4, ModelSize = 1800;
    const int SecondsPerHour = 3600;

    /// <summary>Adding a crop's number gives the ID of the item that is harvested from it.</summary>
    public const int HarvestBaseId = 6000;

    public string File => "crops.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        foreach (var crop in file.EnumerateObject())
        {
            var number = int.Parse(crop.Name, CultureInfo.InvariantCulture);
            var (model, kit) = (FirstModel + 10 * number, crop.Value.GetProperty("kit").GetString());
            AddModel(rows, model, $"town/{kit}.young");
            AddModel(rows, model + RipeModelOffset, $"town/{kit}.bed");
            rows.Add("farmland_proto", crop.Name, new
            {
                time = crop.Value.GetProperty("hours").GetInt32() * SecondsPerHour, name_key = $"ITEM_{HarvestBaseId + number}_NAME", unripe_modelId = model, ripe_modelId = model + RipeModelOffset,
            });
        }
    }

    static void AddModel(GeneratedRows rows, int id, string prefab)
    {
        rows.Add("model_single_config", id, new { type = BuildingModelType, prefab });
        rows.Add("model_config", id, new { main_modelId = id, width = ModelSize, height = 1000, depth = ModelSize, scale = 1f });
    }
}
