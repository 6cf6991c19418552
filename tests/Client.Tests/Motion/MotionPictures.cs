using System.Numerics;
using Engine;
using Pictures;

namespace Client.Tests.Motion;

/// <summary>Movements of the interface as strips of frames, for the eye.</summary>
public class MotionPictures : GameFixture
{
    [Theory]
    [InlineData("masknode1", 1.4f)]
    [InlineData("masknode2", 1.4f)]
    [InlineData("masknode3", 1.4f)]
    [InlineData("masknode4", 1.4f)]
    [InlineData("masknode5", 1.4f)]
    [InlineData("actionnode", 1)]
    [InlineData("actionnode_guan", 0.5f)]
    public void Shutters(string state, float length)
    {
        const int frames = 16;
        Strip.Draw($"motion-{state}", World, () =>
        {
            var mask = GameTemplates.Shared.Create("Prefabs/UI/Base/Shutters.prefab", new Node("screen") { Layer = Layer.UI });
            var still = new Node("tearTexture", mask) { SiblingIndex = 0 }.Add<UITexture>();
            still.SetSize(1334, 750);
            still.Depth = 1;
            still.Source = new Picture("login", 1334, 750);
            var animator = mask.Add<Animator>();
            (animator.States, animator.Speed) = (StateSets.Interface, length / (frames - 1) * Clock.FramesPerSecond);
            animator.Play(state);
        }, count: frames);
    }

    /// <summary>Texts with faces, links and icons, numbers, bars and a chart, as they move.</summary>
    [Fact]
    public void Widgets() => Strip.Draw("motion-widgets", World, () =>
    {
        LoadGameTables();
        LoadTable(new face_proto(), Rows.Faces);
        LoadTable(new res_type_proto(), Rows.Resources((2, "pin_Gold_ember"), (3, "pin_Fire_tomato")));
        var library = GameTemplates.Read();
        library.ReadAssembly(typeof(MotionPictures).Assembly);
        var wnd = library.Create("Prefabs/UI/Sample/MotionWnd.prefab");

        var story = new RichLine();
        story.addLineItem(ChatInfoType.TEXT, "The gate stood open all night, and ", "F5EFFFFF", null, false, 0);
        story.addLineItem(ChatInfoType.LINK_TEXT, "[u]Linnet the ranger[/u]", "FFB256", null, false, 0);
        story.addLineItem(ChatInfoType.FACE, " swears {#3} that she only counted crows until the lamps went out.", "F5EFFFFF", null, false, 0);
        new RichTextView(wnd.Child("story").Get<UIWidget>()!, wnd.Child("story/textLb"), wnd.Child("story/face")) { cellWidth = 540 }.setRichLine(story);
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
        change.Play(0.3f, 0.8f, 1.6f, null);
        var levels = wnd.Add<ExpChangebarTween>();
        levels.SetBarUI(level, null, wnd.Child("thumbSp").Get<UISprite>()!);
        levels.PlayForwad(0.6f, 0.5f, 1, 1, null);

        var radar = wnd.Child("radar").Get<RadarMap>()!;
        radar.SetDatas([0.4f, 0.4f, 0.4f, 0.4f, 0.4f]);
        radar.SetDatas([1, 0.5f, 0.8f, 0.3f, 0.7f]);

        foreach (var (name, prefix) in new[] { ("flashSp", "normal"), ("orbitSp", "keep") })
        {
            var flip = wnd.Child(name).Add<QorSpriteAnimation>();
            (flip.namePrefix, flip.framesPerSecond) = (prefix, 25);
            flip.ResetToBeginning();
        }

        UIProgressBar Bar(string name) => wnd.Child(name).Get<UIProgressBar>()!;
    }, every: 4, count: 6, columns: 2, scale: 0.5f);
}
