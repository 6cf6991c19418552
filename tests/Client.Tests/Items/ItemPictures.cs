/*
 * Draws item cells and the reward window into picture files. Both tests hand Draw an action that
 * builds the scene; Draw enters the world, opens a screen, runs the action, lets the frames pass
 * and writes the file. Data comes from the loaded tables, so the cells shown depend on which rows
 * these hold.
 */
using System.Numerics;
using Client.Tests.Windows;
using Engine;
using Pictures;

namespace Client.Tests.Items;

/// <summary>Items in their cells and windows, for the eye.</summary>
public sealed class ItemPictures : ContentFixture
{
    static ItemVo Item(int proto, int count)
    {
        var item = new ItemVo();
        item.initDataByProtoId(proto, count, 1);
        return item;
    }

    /// <summary>
    /// The action is called after the world is entered and the screen is open. The picture is taken
    /// in a second run of 30 frames, so what is drawn has had frames + 30 to come to rest.
    /// </summary>
    void Draw(string name, Action open, int frames = 90, Action? then = null) => PictureTest.Run(() =>
    {
        World.Enter();
        using var screen = PictureTest.Open(World);
        open();
        screen.Run(frames);
        then?.Invoke();
        screen.Run(30, PictureTest.FileOf(name));
    });

    [Fact]
    public void Every_cell_of_an_item() => Draw("item-cells", () =>
    {
        var layer = GameTemplates.Shared.Find("UI/Base/BaseWndBgNode")!.Create(UIManager.Instance.wndLayer);
        int[] protos = [2, 7, 1002, 2003, 3101, 5001, 12001, 14001, 100000 + 50101, 110000 + 50101];
        // Numbers below 41 pass without a row in item_proto; others are dropped if they have none.
        // The index is taken after this filter, so a missing item leaves no gap in the row.
        foreach (var (i, proto) in protos.Where(proto => proto < 41 || item_proto.Instance.FindById(proto) is not null).Index())
        {
            // The remainders mix the switches: cells 1, 4 and 7 hide the name, 3 and 7 the count,
            // so cell 7 shows neither.
            var cell = Add<BaseItemCell>("BaseItem/BaseItemCell", -560 + i * 124, 220);
            (cell.is_needShowName, cell.is_needShowCount) = (i % 3 != 1, i % 4 != 3);
            cell.SetData(Item(proto, 12 * i + 1));
            cell.ChooseItem(i == 2);
            cell.setIsGray(i == 5);
        }
        var res = Add<BaseResCell>("BaseItem/BaseResCell", -560, 60);
        res.SetData(new BaseResCellData(2, 1250, false));
        Add<BaseResCell>("BaseItem/BaseResCell", -400, 60).SetData(new BaseResCellData(7, 125, true));
        var described = Add<BaseItemWithDesCell>("BaseItem/BaseItemWithDesCell", -200, 60);
        described.SetBaseItemTemplate(GameTemplates.Shared.Find("UI/BaseItem/BaseItemCell")!);
        described.SetData(new BaseItemWithDesCellData(Item(1003, 2), "From the chapter"));
        // Ids are text in these tables and must parse as numbers. A table with fewer than three
        // rows gives fewer cells.
        foreach (var (i, chip) in robot_ic_proto.Instance._table.Take(3).Index()) Add<BaseCircuitCell>("Item/BaseCircuitCell", -20 + i * 110, 60).SetData(Item(int.Parse(chip.id), 1));
        foreach (var (i, robot) in robot_proto.Instance._table.Take(3).Index()) Add<BaseRobotCell>("Item/BaseRobotCell", -420 + i * 360, -160).SetData(Item(int.Parse(robot.id), 1));

        // Puts a copy of the template on the shared layer, then adds the cell class to its node;
        // the caller fills it with data.
        T Add<T>(string name, float x, float y) where T : QorBaseCell, new()
        {
            var node = GameTemplates.Shared.Find("UI/" + name)!.Create(layer);
            node.LocalPosition = new Vector3(x, y, 0);
            return node.Add<T>();
        }
    });

    [Theory(Explicit = true)]
    [InlineData("one", 1)]
    [InlineData("few", 5)]
    [InlineData("most", 60)]
    [InlineData("none", 0)]
    public void Rewards(string name, int count)
    {
        int[] protos = [2, 1002, 3101, 13101, 5001, 7, 2003, 12001, 14001];
        // Kinds repeat after nine and amounts grow by seven: five rewards have 1, 8, 15, 22 and
        // 29. A count of zero gives an empty array, and the window is opened with it all the same.
        var rewards = Enumerable.Range(0, count).Select(i => new rw(protos[i % protos.Length], 1 + i * 7, 0)).ToArray();
        // More rewards get more time before the picture: 64 frames for one, 300 for sixty.
        Draw("reward-" + name, () => PopWindowManager.Instance.open("BoxSuccessWnd", [new BoxSuccessWndData(1, rewards)]), 60 + 4 * count);
    }
}
