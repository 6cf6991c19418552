using System.Text.Json;
using Engine;
using Pictures;
using Renderer;

namespace Client.Tests.Tables;

public sealed class RowSpriteTests
{
    [Fact]
    public void Every_icon_has_its_own_look()
    {
        var icons = from table in new TablePacker(SourceTree.Top).Pack()
                    // Leaves out step_quest_proto, since its icons are pictures of places, not sprites.
                    where table.Text.Length > 0 && !table.Path.Contains("step_quest_proto")
                    from row in JsonDocument.Parse(table.Text).RootElement.EnumerateObject()
                    where row.Value.ValueKind == JsonValueKind.Object
                    from field in row.Value.EnumerateObject()
                    where field.Name is "icon" or "smallicon" && field.Value.ValueKind == JsonValueKind.String
                    select (Place: $"{Path.GetFileNameWithoutExtension(table.Path)} {row.Name}", Icon: field.Value.GetString()!);
        var theme = Theme.Load(PictureTest.ThemeFolder);
        Assert.Equal("", string.Join('\n', icons.Where(each => each.Icon is not ("" or "0") && !IsKnown(theme, each.Icon)).Select(each => $"{each.Place}: {each.Icon}")));
    }

    /// <summary>
    /// Returns whether everything needed to paint the icon exists. An icon such as "thing_coin_ember" needs a sprite and a 3D model, here "coin".
    /// </summary>
    static bool IsKnown(Theme theme, string icon) =>
        (theme.Knows(icon) || theme.Knows($"codeLoad/pvp/{icon}")) && (!icon.StartsWith("thing_", StringComparison.Ordinal) || ArtBook.Shared.HasKit(icon.Split('_')[1]));
}
