using System.Numerics;
using Engine;
using Pictures;
using static Client.SettingDefine;

namespace Client.Tests.Widgets;

public class WidgetPictures : GameFixture
{
    [Fact]
    public void Screenshot_of_widgets()
    {
        LoadGameTables();
        PictureTest.Draw("widget-kit", _ =>
        {
            var library = GameTemplates.Read();
            library.ReadAssembly(GetType().Assembly);
            var window = library.Create("UI/Sample/WidgetsWnd");
            ShowTabs(window.Child("tabs"));
            window.Child("switches/onSp").Add<QorSlipButton>().setData(SettingOpenTag.OPEN);
            window.Child("switches/offSp").Add<QorSlipButton>().setData(SettingOpenTag.CLOSE);
            var flags = window.Child("switches/flagsSp").Add<PageFlags>();
            (flags.widthGap, flags.MaxPage) = (38, 5);
            flags.UpdateSelectPage(2);
            ShowChoices(window.Child("choices"), "Storm", "Watch", "Retreat");
            var stepper = window.Child("stepper").Add<ContralNumCell>();
            stepper.SetData(ResourceTypeDefine.ALPHA);
            stepper.setnormalval(250);
            ShowWheel(window.Child("wheel"), "Levels", "Power", "Arena", "Guilds", "Sieges");
        }, frames: 12);
    }

    static void ShowTabs(Node node)
    {
        var tabs = node.Add<BaseIconTab>();
        tabs.titlestr = ["", "", ""];
        tabs.choosestr = ["glyph_BagPersonal", "glyph_Robot", ""];
        tabs.unchoosestr = ["soft_BagPersonal", "soft_Robot", ""];
        tabs.init();
        foreach (var (cell, name) in tabs.getAllCells().Zip(["Items", "Robots", "Amulets"])) cell.Child("Label").Get<UILabel>()!.Text = name;
        tabs.UpdateTab(0);
        tabs.UpdateTips(1, true);
    }

    static void ShowChoices(Node node, params string[] names)
    {
        for (var i = 0; i < names.Length; i++)
        {
            var choice = node.Child("choiceBtn").Clone(node);
            choice.LocalPosition = new Vector3(0, 62 - 62 * i, 0);
            choice.Active = true;
            var button = choice.Add<WoxGroupBtn>();
            button.SetData(i, names[i]);
            button.SetIsChoosed(i == 1);
        }
    }

    static void ShowWheel(Node node, params string[] names)
    {
        const float radius = 560, first = 130, step = 12.14f;
        var center = node.Child("Con/centerPos");
        center.Parent!.LocalPosition = new Vector3(560, 0, 0);
        for (var i = 0; i < names.Length; i++)
        {
            // Tilts each cell, so that it is upright when it reaches the left side of the wheel.
            var angle = i * step - first;
            var cell = node.Child("cell").Clone(center);
            var (sin, cos) = MathF.SinCos(angle * Angles.ToRadians);
            (cell.LocalPosition, cell.LocalAngles) = (new Vector3(cos, sin, 0) * -radius, new Vector3(0, 0, angle));
            cell.Active = true;
            cell.Child("nameLb").Get<UILabel>()!.Text = names[i];
        }
        var wheel = node.Add<QorDragRotateView>();
        wheel.init(first, 0, names.Length, 10, 0.1f);
        wheel.gotoIndex(2, true, true, true);
    }
}
