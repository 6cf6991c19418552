/*
 * Loads the models whose ids lie in a range of model_config, sets them up in a grid and takes one
 * picture of each group. The camera is fitted to the grid, so a range may grow without a change
 * here.
 */
using System.Numerics;
using Engine;
using Pictures;

namespace Client.Tests.Entity;

/// <summary>Everybody in the table of models, for the eye.</summary>
public class CastPictures : ModelFixture
{
    const int Columns = 12;

    [Theory]
    [InlineData("heroes", 20000, 60000, 2.1f, 2.5f)]
    [InlineData("monsters", 100, 150, 2.3f, 2.4f)]
    [InlineData("bosses", 151, 160, 5f, 5f)]
    public void Cast_draws(string name, int first, int last, float width, float height) => PictureTest.Run(() =>
    {
        using var window = Open();
        World.Service<Surroundings>().Mood = Moods.Get("stage");
        int[] ids = [.. model_config.Instance._table.Select(row => int.Parse(row.id)).Where(id => id >= first && id <= last)];
        // At least two rows where possible: 10 models stand in 5 columns and 2 rows, 40 in 12 and
        // 4. The range must hold at least one model, since the next line divides by columns.
        var columns = Math.Min(Columns, (ids.Length + 1) / 2);
        var rows = (ids.Length + columns - 1) / columns;
        for (var i = 0; i < ids.Length; i++)
        {
            var model = Load(ids[i]);
            // Columns are centred on x = 0, and the first row is the topmost.
            model.p_ModelNode!.Position = new Vector3((i % columns - (columns - 1) / 2f) * width, (rows - 1 - i / columns) * height, 0);
            model.p_ModelNode.LocalAngles = new Vector3(0, 160, 0);
        }
        var eye = new Node("eye") { LocalPosition = new Vector3(0, 3 + rows * height / 2, -40) };
        eye.LookAt(new Vector3(0, rows * height / 2 - 0.2f, 0));
        // The size is half the visible height. A width counts as the height it needs on a 1334 by
        // 750 screen: 12 columns of 2.1 need about 14.2.
        eye.Add(new Camera { Orthographic = true, OrthographicSize = MathF.Max(rows * height, columns * width * 750 / 1334) / 2 + 0.2f });
        window.Run(3, PictureTest.FileOf($"cast-{name}"));
    });
}
