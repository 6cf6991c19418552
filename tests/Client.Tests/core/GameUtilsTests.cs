using System.Numerics;
using Engine;

namespace Client.Tests.Core;

public class GameUtilsTests : GameFixture
{
    [Fact]
    public void Random_numbers_stay_within_their_limits()
    {
        var numbers = Enumerable.Range(0, 500).ToArray();
        Assert.Equal([0, 1, 2], numbers.Select(_ => GameUtils.getRandom(2)).Distinct().Order());
        Assert.Equal([2, 3, 4], numbers.Select(_ => GameUtils.getRandom(2, 5)).Distinct().Order());
        Assert.Equal([1, 2], numbers.Select(_ => GameUtils.getRandomCompareBattle(2)).Distinct().Order());
        Assert.Equal(Enumerable.Range(0, 9), GameUtils.getRandomList(9).Order());
        Assert.Empty(GameUtils.getRandomList(-1));
    }

    [Fact]
    public void Numbers_and_texts_are_formatted_for_display()
    {
        LoadTable(new localization(), """{ "COMMON_PERCENT_STR": { "word": "{0}%" }, "LANGUAGE_ALL_LANGUAGE_STR": { "word": "All" } }""");
        Assert.Equal(["3", "3.5 ", "3.0 "], [GameUtils.getDecimalNum(300, 100, true), GameUtils.getDecimalNum(350, 100, true), GameUtils.getDecimalNum(300, 100, false)]);
        Assert.Equal(("12.5 %", "All"), (GameUtils.getPercentNumShow(125), GameUtils.getLanguage(0)));
        Assert.Equal([-100, 0, 100, -50, 50], [.. Slots(3), .. Slots(2)]);

        static IEnumerable<int> Slots(int length) => Enumerable.Range(0, length).Select(i => GameUtils.GetContentPosition(100, length, i));
    }

    [Fact]
    public void Attributes_that_are_missing_count_as_zero()
    {
        kvobject[] data = [new() { key = 5, value = "five" }, new() { key = 5, value = "again" }];
        Assert.Equal(("five", 0), (GameUtils.getKOValue(data, 5), GameUtils.getKOValue(data, 6)));
    }

    sealed class Cell
    {
        public int Number;
        public Cell? Next;
        public List<int[]> Lists = [];
    }

    [Fact]
    public void A_copy_shares_nothing_with_its_source()
    {
        var cell = new Cell { Number = 3, Lists = [[1, 2]] };
        cell.Next = cell;
        var copy = GameUtils.DeepCopy(cell);
        cell.Lists[0][1] = 9;
        cell.Lists.Clear();
        Assert.Same(copy, copy.Next);
        Assert.Equal((3, 2), (copy.Number, copy.Lists[0][1]));
    }

    [Fact]
    public void World_positions_are_converted_to_interface_positions()
    {
        var camera = new Node("camera").Add<Camera>();
        camera.Node.Position = new Vector3(0, 0, -10);
        var ui = new Node("Camera", new Node("UIRoot")).Add<Camera>();
        ui.Orthographic = true;
        ui.OrthographicSize = 375;
        ui.Near = -10;
        CameraManager.Instance.setWorldCamera(camera, cullingUI: true);
        CameraManager.Instance.start();
        Assert.Equal(0, Vector3.Distance(default, GameUtils.ChangePosFormWorldToUI(default)), 2);
        var top = GameUtils.ChangePosFormWorldToUI(new Vector3(0, 10 * MathF.Tan(MathF.PI / 6), 0));
        Assert.Equal((0f, 375f), (MathF.Round(top.X), MathF.Round(top.Y)));
        Assert.Equal(new Vector3(-1334, -750, 0), GameUtils.ChangePosFormWorldToUI(new Vector3(0, 0, -20)));
        var left = GameUtils.ChangePosFormWorldToUI(new Vector3(-1, 0, 0));
        World.Ui.View.IsMirrored = true;
        Assert.Equal(-left.X, GameUtils.ChangePosFormWorldToUI(new Vector3(-1, 0, 0)).X, 2);
        World.Ui.View.IsMirrored = false;
        var world = GameUtils.ChangePosFormScreenToWorld(camera, new Vector3(667, 750, 10));
        Assert.Equal(0, Vector3.Distance(new Vector3(0, 10 * MathF.Tan(MathF.PI / 6), 0), world), 2);
    }

    [Fact]
    public void Copying_shows_a_message()
    {
        LoadTable(new localization(), """{ "COMMON_SYSTEMCOPYSUC_STR": { "word": "Copied" } }""");
        GameUtils.CopyStr("code");
        Assert.Equal(("code", "Copied"), (Clipboard.Text, FlyWordManager.Instance.SystemTips.Single()));
    }
}
