/*
 * Checks how RotateModel shows a 3D model inside a UI texture: its place in the world, camera,
 * actions, head movement and dyes. Most tests build a view with CreateView or Show, advance the
 * simulated world by a number of frames, then read the model or camera through p_rolemodel, which
 * is only usable once the model has loaded. Callbacks write to the shared list of calls, so their
 * order can be compared. The last test draws a grid of views as a picture.
 */
using System.Numerics;
using Engine;
using Pictures;
using Rate = Client.ModelDefine.ModelShowRateType;

namespace Client.Tests.Entity;

public class RotateModelTests : ModelFixture
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so this log starts empty every
    /// time.
    /// </summary>
    readonly List<string> calls = [];

    RotateModel CreateView(int width = 600, int height = 400, Node? parent = null)
    {
        var node = new Node("model", parent);
        node.Add<UITexture>().SetSize(width, height);
        return node.Add(new RotateModel { p_needDrag = true });
    }

    /// <summary>
    /// Goes on only when the callback has logged "shown" within two frames, so callers may use
    /// p_rolemodel without a null check. Options that must be set before setData need CreateView
    /// instead.
    /// </summary>
    RotateModel Show(int modelId, Rate rate = Rate.NORMAL)
    {
        var view = CreateView();
        view.setData(modelId, () => calls.Add("shown"), ratetype: rate);
        World.Run(2);
        Assert.Equal("shown", calls[^1]);
        return view;
    }

    static ModelViewCamera CameraOf(RotateModel view) => view.p_rolemodel!.p_ModelNode!.GetInParents<ModelViewCamera>()!;

    [Fact]
    public void Each_model_view_has_its_own_position_and_releases_it()
    {
        var (first, second) = (Show(Rowan), Show(102));
        // Views stand 50 units apart along X: index 0 at -1000, index 1 at -950. Once the first is
        // destroyed, the next view gets -1000 again, not -900.
        Assert.Equal((-1000f, -950f), (CameraOf(first).Node.Position.X, CameraOf(second).Node.Position.X));
        first.Node.Destroy();
        World.Step();
        Assert.Equal(-1000, CameraOf(Show(103)).Node.Position.X);
        Assert.Contains(Assets.Released, asset => asset is Template { Path: "UI/3DModelCamera/3DModelCamera" });

        // Indexes 0 and 1 are held by the two living views, so the loop takes those from 2 up to
        // the limit. The request after that finds none left and gets -1.
        for (var i = 2; i < ModelViewManager.MAX_VIEW_NUM; i++) Assert.Equal(i, ModelViewManager.Instance.requireViewIndex());
        Assert.Equal(-1, ModelViewManager.Instance.requireViewIndex());
    }

    [Fact]
    public void Model_view_uses_the_requested_scale()
    {
        GamePerformance.Instance.setLevel(GamePerformance.HIGH_LEVEL, false);
        var camera = CameraOf(Show(151, Rate.MONSTER));
        // The texture keeps the 600 by 400 shape of the view: 1024 * 400 / 600 = 682.7, rounded to
        // 683.
        Assert.Equal((1024, 683), (camera.m_rdTxture!.Width, camera.m_rdTxture.Height));
        camera.SetPositionByHegit(2, 20);
        var anchor = camera.Node.Child("ModelPosition").LocalPosition;
        Assert.Equal((0f, -0.6f, 3.732f), (anchor.X, anchor.Y, MathF.Round(anchor.Z, 3)));
        // The far plane is the anchor's distance plus the second argument: 3.732 + 20 = 23.732.
        Assert.Equal(23.732f, camera.Node.Get<Camera>()!.Far, 3);
    }

    [Fact]
    public void Model_plays_actions_when_shown_and_clicked()
    {
        var view = Show(Rowan);
        World.Step();
        Assert.True(view.GetIsInActionShow());
        World.Run(80);
        Assert.True(view.IsInAction("idle_normal"));

        var hand = new Hand(World);
        hand.Click(view.Node);
        World.Step();
        Assert.True(view.IsInAction("weapon_on"));
        World.Run(60);
        Assert.True(view.IsInAction("idle_battle"));

        // The click above drew the weapon and ended in idle_battle. A drag must change the yaw but
        // leave that action alone, which shows that it isn't taken for another click.
        var yaw = view.p_rolemodel!.p_ModelNode!.LocalAngles.Y;
        var middle = Hand.Middle(view.Node);
        hand.Drag(middle, middle + new Vector2(60, 0));
        Assert.NotEqual(yaw, view.p_rolemodel.p_ModelNode.LocalAngles.Y);
        Assert.True(view.IsInAction("idle_battle"));
    }

    /// <summary>Each case has the angle by which the model is turned, and whether its head then looks at the player.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(20, true)]
    [InlineData(60, false)]
    public void Head_looks_at_the_player_unless_the_model_is_turned_too_far(float degrees, bool isLooking)
    {
        var view = CreateView();
        // Set before setData, so that no opening action is playing while the head is measured.
        view.p_needInitAction = false;
        view.setData(Rowan, null);
        World.Run(5);
        var root = view.p_rolemodel!.p_ModelNode!;
        root.LocalAngles += new Vector3(0, degrees, 0);
        World.Run(60);
        var forward = root.FindDescendant("Bip001 Head")!.Forward;
        // For a unit vector, Z below -0.97 means within about 14 degrees of the -Z axis. A head
        // that started on that axis and merely followed a 20 degree turn would reach only -0.94,
        // so that case needs the head to turn back by itself.
        Assert.Equal(isLooking, forward.Z < -0.97f);
    }

    [Fact]
    public void Action_requested_before_the_model_loads_is_played_first()
    {
        var view = CreateView();
        // Holding the assets back lets playAction arrive while there is no model yet. The request
        // has to be kept until the model is there, and its callback must come after "shown".
        Assets.IsHoldingBack = true;
        view.setData(Rowan, () => calls.Add("shown"));
        view.playAction("skill_1", true, action => calls.Add(action));
        Assets.Deliver();
        Assets.IsHoldingBack = false;
        Assets.Deliver();
        World.Run(40);
        Assert.Equal(["shown", "skill_1"], calls);

        // Model id 0 clears the view. The callback still runs, within the call itself since no
        // frame passes here, and the node is hidden.
        view.setData(0, () => calls.Add("empty"));
        Assert.Equal(("empty", false), (calls[^1], view.Node.Active));
    }

    [Fact]
    public void Dyes_colour_the_clothes_and_can_be_removed()
    {
        var model = Load(Rowan, BaseModel.ModelType.NORMAL);
        var body = model.p_mainModel!.getBodyRender()!;
        var plain = body.Mesh;
        // Dyes the red tunic green.
        model.SetCurMatDyeing(1, new Ternary<int> { first = 3333, second = 8000, third = 8000 });
        // Picks a vertex by its texture coordinate to compare the same spot in both meshes. The
        // plain mesh must still be red after dyeing, so the dye has to go into a separate mesh.
        var at = Array.FindIndex(plain!.Vertices, vertex => vertex.Uv.X == 1);
        Assert.True(plain.Vertices[at].Color.R > plain.Vertices[at].Color.G);
        Assert.True(body.Mesh!.Vertices[at].Color.R < body.Mesh.Vertices[at].Color.G);
        // A first value of -1 removes the dye and puts back the very same mesh object, not an
        // equal copy.
        model.SetCurMatDyeing(1, new Ternary<int> { first = -1 });
        Assert.Same(plain, body.Mesh);
    }

    [Fact]
    public void Screenshot_of_model_views()
    {
        GamePerformance.Instance.setLevel(GamePerformance.LOW_LEVEL, false);
        var root = new Node("root");
        root.Add<UIPanel>();
        foreach (var (i, (id, rate)) in new[]
        {
            (Rowan, Rate.NORMAL), (50301, Rate.NORMAL), (50801, Rate.SMALL), (50201, Rate.SCENARIO),
            (151, Rate.MONSTER), (153, Rate.MONSTER), (106, Rate.MONSTER), (160, Rate.MONSTER),
        }.Index())
        {
            // Four cards per row; the integer division i / 4 gives the row. Card 5 is at x = -490
            // + 326 = -164 and y = 180 - 362 = -182.
            var card = new Node("card", root) { LocalPosition = new Vector3(-490 + i % 4 * 326, 180 - i / 4 * 362, 0) };
            var plate = card.Add<UISprite>();
            plate.SpriteName = "plate";
            plate.SetSize(310, 350);
            var view = CreateView(300, 340, card);
            view.p_needInitAction = false;
            view.setData(id, null, ratetype: rate);
        }
        // Done after the loop, so that it reaches the cards and views created there.
        root.SetLayerRecursively(Layer.UI);
        World.Run(20);
        PictureTest.Run(() =>
        {
            using var window = Open();
            window.Run(1, PictureTest.FileOf("model-views"));
        });
    }
}
