/*
 * Draws strips of pictures that show widgets and tweens in motion, for judging by eye what asserts
 * cannot express. Each test passes Strip.Draw a setup action that builds the scene and starts the
 * animations, and the named arguments set how the frames are picked and laid out. The first test
 * fills a window from a template, and the second puts one tile per tween on a wall. The setup
 * starts everything together, so a picture shows the animations at the same moment.
 */
using System.Numerics;
using Engine;
using Pictures;

namespace Client.Tests.Motion;

public class MotionPictures : GameFixture
{
    /// <summary>Shows animated texts with emoticons, links and icons, and animated numbers, bars and a chart.</summary>
    [Fact]
    public void Screenshots_of_moving_widgets() => Strip.Draw("motion-widgets", World, () =>
    {
        LoadGameTables();
        LoadTable(new face_proto(), Rows.Emoticons);
        // The ids 2 and 3 are those that the costs text below refers to as <2> and <3>.
        LoadTable(new res_type_proto(), Rows.Resources((2, "pin_Gold_ember"), (3, "pin_Fire_tomato")));
        var library = GameTemplates.Read();
        // Adds the templates of the test assembly to those of the game before the window is
        // created from the library.
        library.ReadAssembly(typeof(MotionPictures).Assembly);
        var wnd = library.Create("Prefabs/UI/Sample/MotionWnd.prefab");

        var story = new RichLine();
        story.addLineItem(ChatInfoType.TEXT, "The gate stood open all night, and ", "F5EFFFFF", null, false, 0);
        story.addLineItem(ChatInfoType.LINK_TEXT, "[u]Linnet the ranger[/u]", "FFB256", null, false, 0);
        story.addLineItem(ChatInfoType.FACE, " swears {#3} that she only counted crows until the lamps went out.", "F5EFFFFF", null, false, 0);
        new RichTextView(wnd.Child("story").Get<UIWidget>()!, wnd.Child("story/textLb"), wnd.Child("story/face")) { cellWidth = 540 }.setRichLine(story);
        // Has to follow setRichLine, because GetAll reaches just the sprites that exist by then.
        wnd.Child("story").GetAll<UISprite>().ForEach(face => face.SpriteName = "face_vanguard_ember");

        var costs = wnd.Child("costs").Add<SymbolLabel>();
        costs.setLabelAndSprite(wnd.Child("costs/costsLb").Get<UILabel>()!, wnd.Child("costs/icon"));
        costs.text = "Repairs cost <2> 1,200 and <3> 15 today.";

        var dots = wnd.Add<LabelEllipsisTween>();
        dots.SetLable(wnd.Child("dotsLb").Get<UILabel>()!);
        dots.PlayForwad("Waiting in the queue", 3, 0.3f);

        var damage = wnd.Child("damage").Add<CommonPicNumLb>();
        damage.setShowType("sh_", 26, Pivot.Center);
        damage.setData(1205);
        damage.Node.Add<NumApperaTween>().Play(true, 0.6f, null);

        var (life, pale, level) = (Bar("lifebar"), Bar("ghostbar"), Bar("levelbar"));
        var change = wnd.Add<QorTweenBar>();
        change.SetChangeUI(life, wnd.Child("percentLb").Get<UILabel>()!, pale, wnd.Child("gainLb").Get<UILabel>()!, null, true, true);
        // Runs from 0.3 to 0.8, so the gain label has 50% to show.
        change.Play(0.3f, 0.8f, 1.6f, null);
        var levels = wnd.Add<ExpChangebarTween>();
        levels.SetBarUI(level, null, wnd.Child("thumbSp").Get<UISprite>()!);
        // With one gained level, the bar fills from 0.6 to its end and starts again from empty up
        // to 0.5. No effect is given for the moment when it is full.
        levels.PlayForwad(0.6f, 0.5f, 1, 1, null);

        var radar = wnd.Child("radar").Get<RadarMap>()!;
        // The first call gives the chart an even shape, so that the second has something to change
        // from.
        radar.SetDatas([0.4f, 0.4f, 0.4f, 0.4f, 0.4f]);
        radar.SetDatas([1, 0.5f, 0.8f, 0.3f, 0.7f]);

        foreach (var (name, prefix) in new[] { ("flashSp", "normal"), ("orbitSp", "keep") })
        {
            var flip = wnd.Child(name).Add<QorSpriteAnimation>();
            (flip.namePrefix, flip.framesPerSecond) = (prefix, 25);
            // Comes after the prefix and the speed, so that the sequence starts with the right
            // images.
            flip.ResetToBeginning();
        }

        // A misspelt child name or a missing component fails here during setup instead of giving a
        // picture without the bar.
        UIProgressBar Bar(string name) => wnd.Child(name).Get<UIProgressBar>()!;
    }, every: 4, count: 6, columns: 2, scale: 0.5f);

    [Fact]
    public void Screenshots_of_tweens() => Strip.Draw("motion-tweens", World, () =>
    {
        (string Name, Action<Node> Play)[] tweens =
        [
            ("bounce in", n => n.Add<CellBounceAppearTween>().PlayForwad(60, 0, 0.3f, 12, 0.15f, 1, null)),
            ("bounce on", n => n.Add<MoveToBounceTween>().PlayForwad(30, 0, 0.4f, 12, 0.2f, 0)),
            ("slide away", n => { n.Add<MoveDisAppearTween>().SetDisAppearData(60, 0.7f, 0, null); n.Get<MoveDisAppearTween>()!.PlayForwad(null); }),
            ("cell", n => n.Add<CellAppearTween>().PlayForwad(80, 0, 0.7f, 0, true)),
            ("panel", n => n.Add<PanelAppearTween>().PlayForwad(60, 0.5f, 1)),
            ("highlight", n => n.Add<TabTween>().PlayForwad()),
            ("drop", n => n.Add<DropScaleTween>().PlayForwad(0, 1, null)),
            ("open", n => n.Add<OpenUITweenScale>().Play(new Vector3(0.2f), Vector3.One, 0.5f, 0, null)),
            ("shake", n => n.Add<ShakingTween>().PlayForwad(0.8f, 4, 12, null)),
            ("rock", n => n.Add<RockLeftToRightTween>().PlayTween(0, 12, 1.2f)),
            ("twist", n => n.Add<TwistTween>().Play(0.8f, true)),
            ("idle rock", n => n.Add<RockTween>()),
            ("pendulum", n => n.Add<ClockTween>().m_rolation = 15),
            ("ticks", n => n.Add<ClockRoation>().SetAngle(-15)),
            ("sizes", n => n.Add(new QorTweenScale { tweens = [new Vector3(1.3f), Vector3.One], tweenTimes = [0.15f, 0.2f] })),
            ("flash", n => UIUtils.setUIGoFlash(n, ColorDefine.NORMAL_RED, 0.2f, 0.6f)),
            ("rebound", n =>
            {
                // The ends are relative to where the tile stands, so the tile must have its place
                // on the wall before this runs. Both ends and the duration are set before
                // PlayForward starts the tween.
                var tween = n.Add<ReBoundPositionTween>();
                tween.from = n.LocalPosition - new Vector3(40, 20, 0);
                tween.to = n.LocalPosition + new Vector3(20, 20, 0);
                tween.duration = 0.7f;
                tween.PlayForward();
            }),
            ("result", n => UIUtils.addResultTween(n, 0, 0.1f, null, 1.6f)),
        ];
        // Eighteen tweens in six columns make three rows. A further tween would open a fourth row
        // at Y = -460.
        const int columns = 6;
        var wall = new Node("wall") { Layer = Layer.UI };
        wall.Add<UISprite>().SpriteName = "wall";
        foreach (var (i, (name, play)) in tweens.Index())
        {
            // The integer division i / columns comes first and gives the row. Entry 7 is in column
            // 1 of row 1, so it stands at X = (1 - 2.5) * 210 = -315 and Y = 230 - 230 = 0.
            var position = new Vector3((i % columns - 2.5f) * 210, 230 - i / columns * 230, 0);
            // The label is a child of the wall and not of the tile, so it stays readable in place
            // while the tween moves, turns or scales the tile.
            var label = new Node(name, wall) { LocalPosition = position - new Vector3(0, 88, 0) }.Add<UILabel>();
            (label.Text, label.FontSize) = (name, 28);
            var tile = new Node("tile", wall) { LocalPosition = position };
            tile.Add<UISprite>().SpriteName = "tile_4_Sword_ember";
            tile.Get<UISprite>()!.SetSize(100, 100);
            // Runs last because tweens may read the position, sprite and size of the tile when
            // they start.
            play(tile);
        }
    }, count: 15, columns: 3, scale: 0.33f);
}
