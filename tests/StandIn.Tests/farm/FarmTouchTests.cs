/*
 * Plays the farm through the real client: it clicks in windows, on plots in the world and on
 * bubbles above trees, and then waits until the client shows the result. Tests prepare a state on
 * the server with Change or Server.Run. Where the client is already showing the town, they also
 * send it the matching message, since it would not notice the change otherwise. Properties such as
 * Crops, Plants and Tree read the client's current state anew at each use, so they can serve as
 * conditions for SpinUntil.
 */
using System.Numerics;
using Client;
using Engine;

namespace StandIn.Tests;

public sealed class FarmTouchTests : ClientFixture
{
    const int Pear = 1001;
    const string FieldWindow = WndNameDefine.FARMLAND_WND, RewardWindow = WndNameDefine.BOX_REWARD_SUCCESS_WND;

    static BuildingCityManager Town => BuildingCityManager.Instance;

    /// <summary>
    /// The tests look up buildings and open windows at once, so the city and its main window must
    /// be there first.
    /// </summary>
    public FarmTouchTests() : base(Client.Tests.Windows.Interface.Build) =>
        SpinUntil(static () => Town.P_IsInBuildingScene && UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");

    static Building Field => Town.GetAllBuildings().Find(static building => building is BuildingFarm)!;

    /// <summary>
    /// The plots as the client knows them, not as the server stores them. An empty plot shows as 0.
    /// </summary>
    static string Crops => string.Join(' ', Town.GetFarmLandGrids(Field.GetBuildingData().p_id).Select(static plot => plot.p_type));

    /// <summary>
    /// Only works while the field's window is open.
    /// </summary>
    static string HarvestSprite =>
        PopWindowManager.Instance.getWndByname(FieldWindow)!.Node.Child("bottomright/selfnode/normal/gainBtn").Get<UISprite>()!.SpriteName;

    /// <summary>
    /// Describes each plant by mesh, position and angle. Rounding hides tiny differences, and
    /// sorting makes two results comparable even if the nodes are in another order.
    /// </summary>
    static string[] Plants => [.. Town.GetBuildingParent()!.GetAll<MeshView>().Where(static view => view.Mesh?.Name is { } name && (name.EndsWith(".bed") || name.EndsWith(".young")))
        .Select(static view => $"{view.Mesh!.Name} {view.Node.Position:0.0} {view.Node.WorldAngles.Y:0}").Order()];

    /// <summary>
    /// Clicks a node of the field's window, which must be open or about to open. A node that is
    /// hidden, or covered by loading, is waited for first.
    /// </summary>
    void Tap(string path)
    {
        SpinUntil(() => PopWindowManager.Instance.getWndByname(FieldWindow)?.Node.Child(path) is { ActiveInHierarchy: true } && !LoadingManager.Instance.ActiveTypes.Any(), $"there is no {path}");
        World.Run(30);
        new Hand(World).Click(PopWindowManager.Instance.getWndByname(FieldWindow)!.Node.Child(path));
    }

    static Vector3 CameraPosition => CameraManager.Instance.GetWorldCamera()!.Node.Position;

    /// <summary>
    /// Plots are objects in the world, not in a window. The first crop's position is therefore
    /// projected to a pixel, and the press and the release are reported in separate steps.
    /// Colliders for crops exist only while the field's window is open.
    /// </summary>
    void TapPlot()
    {
        var crop = World.RootNodes.SelectMany(static node => node.GetAll<BoxCollider>()).First(static box => box.Node.Layer == Layer.Crop).Node;
        World.Run(60);
        var pixel = CameraManager.Instance.GetWorldCamera()!.View.ToScreen(crop.Position).AsVector2();
        World.Ui.Input.ReportPress(pixel);
        World.Step();
        World.Ui.Input.ReportRelease(pixel);
        World.Step();
    }

    /// <summary>
    /// Needs a Tree that is not null. The bubble is found by the name on its label and must be
    /// active, so a tree without anything to pick lets this time out.
    /// </summary>
    void TapBubble()
    {
        Town.SetFocusToBuilding(Tree!.GetBuildingData(), false, false, null);
        Node? bubble = null;
        SpinUntil(() => (bubble = World.RootNodes.SelectMany(static node => node.GetAll<BuildingHeadUI>()).Select(static head => head.Node)
            .FirstOrDefault(static head => head.Child("toppos/infonode/namenode/nameLb").Get<UILabel>()!.Text.Contains("Pear")
                && head.Child("toppos/tagnode/node/factionnode").ActiveInHierarchy)) is not null, "the tree's bubble did not appear");
        World.Run(60);
        new Hand(World).Click(bubble!.Child("toppos/tagnode/node/factionnode/bgsp"));
    }

    [Fact]
    public void Crops_can_be_harvested_sown_and_inspected()
    {
        SpinUntil(static () => Field.IsFinishedLoad, "the field did not load");
        Change(static role =>
        {
            // Moves the start back by 5 hours, given in seconds. This ripens the first plot only,
            // as the crops after the harvest show.
            foreach (var plot in role.State<Farm>().Fields.Values.First()) plot.StartTime -= 5 * 3600;
            // Plots are numbered from 1 in messages but from 0 in the list, hence i + 1.
            role.Send(new farmland_reinit_s2c([.. role.State<Farm>().Fields.Select(field =>
                new farmland(field.Key, [.. field.Value.Select((plot, i) => new farmland_grid((byte)(i + 1), plot.Type, plot.StartTime, [], []))]))]));
        });
        // The field has a marker for ripe crops, even while its window is closed.
        SpinUntil(static () => FarmLandManager.Instance.GetIsNeedShowFarmFunc(Field.GetBuildingData().p_id) == FarmLandDefine.FarmFuncShow.GAIN, "nothing is ripe");

        // Both are recorded before the window opens: the plants must look the same inside it, and
        // the camera must return to this position after it closes.
        var (fromAfar, position) = (Plants, CameraPosition);
        PopWindowManager.Instance.open(FieldWindow, [Field.GetBuildingData()]);
        SpinUntil(() => !LoadingManager.Instance.ActiveTypes.Any() && Plants.Length == fromAfar.Length, "the plants did not appear in the field's window");
        // The count of 4 keeps the comparison from succeeding with two empty lists.
        Assert.Equal((4, string.Join('\n', fromAfar)), (fromAfar.Length, string.Join('\n', Plants)));
        Assert.Equal("sign_leaf", HarvestSprite);
        Tap("bottomright/selfnode/normal/gainBtn");
        SpinUntil(static () => PopWindowManager.Instance.isOpen(RewardWindow), "the harvest did not appear");
        Assert.Equal("0 2 3 4", Crops);
        PopWindowManager.Instance.hide(RewardWindow, false);
        World.Step();
        // The button's icon depends on whether something is ripe, so it differs from the one
        // before the harvest.
        Assert.Equal("sign_petrol", HarvestSprite);

        Tap("bottomright/selfnode/normal/cropBtn");
        SpinUntil(static () => PopWindowManager.Instance.getWndByname(FieldWindow)!.Node.GetAll<BaseItemCell>().Any(static cell => cell.Node.ActiveInHierarchy), "the list of seeds is empty");
        World.Run(30);
        // The first seed in the list goes into the only empty plot, which turns "0 2 3 4" into "1
        // 2 3 4".
        new Hand(World).Click(PopWindowManager.Instance.getWndByname(FieldWindow)!.Node.GetAll<BaseItemCell>().First(static cell => cell.Node.ActiveInHierarchy).Node.Child("item"));
        SpinUntil(static () => Crops == "1 2 3 4", "the seeds were not sown");

        // A click on a plot shows which crop grows there.
        TapPlot();
        SpinUntil(static () => UIManager.Instance.mainUIUpHeadLayer!.GetAll<BuildingCropHeadUI>().Any(), "the crop's marker did not appear");
        // The first press of the back key closes the list of seeds and the crop's marker, but not the field's window.
        PopWindowManager.Instance.OnCurWndBackClose();
        SpinUntil(static () => !UIManager.Instance.mainUIUpHeadLayer!.GetAll<BuildingCropHeadUI>().Any(), "the crop's marker did not disappear");
        Assert.True(PopWindowManager.Instance.isOpen(FieldWindow));

        PopWindowManager.Instance.hide(FieldWindow, false);
        World.Run(30);
        // Closing the window must also remove the plots' colliders from the world.
        Assert.DoesNotContain(World.RootNodes.SelectMany(static node => node.GetAll<BoxCollider>()), static box => box.Node.Layer == Layer.Crop);
        Assert.InRange(Vector3.Distance(position, CameraPosition), 0, 0.1f);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Click_removes_pests_and_the_spade_asks_first()
    {
        SpinUntil(static () => Field.IsFinishedLoad, "the field did not load");
        Change(static role =>
        {
            var (building, plots) = role.State<Farm>().Fields.First();
            // Only the second plot gets pests, so exactly one marker is expected below.
            plots[1].HasPests = plots[1].HadPests = true;
            role.Send(new farmland_update_grids_s2c(new farmland(building,
                [.. plots.Select(static (plot, i) => new farmland_grid((byte)(i + 1), plot.Type, plot.StartTime, plot.HasPests ? [1] : [], []))])));
        });
        SpinUntil(static () => Plots.Exists(static plot => plot.GetIsHadPest()), "the pests did not appear");
        PopWindowManager.Instance.open(FieldWindow, [Field.GetBuildingData()]);
        SpinUntil(static () => CountMarkers<FarmPestHeadUI>() == 1, "the pests have no marker");
        Tap("bottomright/selfnode/normal/dewormingBtn");
        SpinUntil(static () => CountMarkers<FarmPestHeadUI>() == 0, "the pests were not removed");

        // The spade only chooses what a click on a plot does. The crop goes after the plot is
        // clicked and the dialog is confirmed.
        Tap("bottomright/selfnode/normal/shovelBtn");
        TapPlot();
        SpinUntil(static () => DialogManager.Instance.CommonDialog is { Node.ActiveInHierarchy: true }, "the confirmation did not open");
        World.Run(30);
        new Hand(World).Click(DialogManager.Instance.CommonDialog!.Node.Child("actionnode/shownode/Bottom/BtnOK"));
        SpinUntil(static () => Crops == "0 2 3 4", "the crop was not dug up");
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Guest_can_take_one_thing_from_a_plot_and_one_from_a_tree()
    {
        var host = BotPlayers.IdOf(0);
        // The trees are placed before the visit, so they are already part of the town that the
        // guest loads.
        Servers.Host.Server.Run(game =>
        {
            // Places three trees, whose fruit ripens at different times. This way, at least one of them is ripe at any time of day.
            for (var tree = 0; tree < 3; tree++) game.Role(host).Place(game.Role(host).Town, Pear, 1);
        });
        BuildingInfoManager.Instance.send_inspect_role_buildings_c2s(host);
        // The player's own town is a building scene too, so the second condition is needed to tell
        // that the neighbour's has replaced it.
        SpinUntil(static () => Town is { P_IsInBuildingScene: true, P_IsInSelfBuildingScene: false } && !LoadingManager.Instance.ActiveTypes.Any(), "the neighbour's town did not load");
        SpinUntil(static () => FieldWithCrops is { IsFinishedLoad: true }, "no field has crops that the guest can take");
        var field = FieldWithCrops!.GetBuildingData();
        PopWindowManager.Instance.open(FieldWindow, [field]);
        SpinUntil(static () => CountMarkers<FarmStealHeadUI>() > 0, "the crops that the guest can take have no marker");
        var before = CountMarkers<FarmStealHeadUI>();
        Tap("bottomright/enemynode/stealBtn");
        SpinUntil(static () => PopWindowManager.Instance.isOpen(RewardWindow), "the guest's reward did not appear");
        // One click takes from one plot only, so the number of markers drops by exactly one.
        SpinUntil(() => CountMarkers<FarmStealHeadUI>() == before - 1, "the marker above the plot did not disappear");
        PopWindowManager.Instance.hideAll();

        SpinUntil(static () => Tree is not null, "no tree has fruit that the guest can take");
        // Tree searches again at each use. Keeping this one makes it possible to see below that it
        // no longer offers fruit, whether another ripe tree takes its place or none does.
        var ripe = Tree!;
        TapBubble();
        SpinUntil(static () => PopWindowManager.Instance.isOpen(RewardWindow), "the fruit did not appear as a reward");
        SpinUntil(() => Tree != ripe, "the guest can take fruit from the same tree again");
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Ripe_tree_has_a_bubble_that_picks_its_fruit()
    {
        // Place changes only the server's state. The message makes the building appear in the
        // client.
        Change(static role => role.Send(new building_add_building_s2c(role.ToWire(role.Place(role.Town, Pear, 1)))));
        SpinUntil(static () => Tree is { IsFinishedLoad: true } && FruitTreeManager.Instance.GetFruitTree(Tree.GetBuildingData().p_id) is not null, "the tree did not load");
        var tree = Tree!;
        Assert.False(Fruit.Active);
        // Choosing a tree that is still growing shows its remaining time.
        Town.onClickBuilding(tree);
        SpinUntil(() => Clock is not null, "the remaining time did not appear");

        Change(static role =>
        {
            var (building, growth) = role.State<Farm>().Trees.Single();
            // A whole day is more than the tree needs to ripen.
            growth.StartTime -= 24 * 3600;
            role.Send(new fruit_tree_update_s2c([new fruit_tree(building, growth.Type, growth.StartTime, [])]));
        });
        SpinUntil(() => Fruit.Active, "the tree's fruit did not appear");
        // Ends the choice made by the click above before the bubble is looked for.
        Town.onQuitChooseBuilding();
        TapBubble();
        SpinUntil(static () => PopWindowManager.Instance.isOpen(RewardWindow), "nothing is picked");
        SpinUntil(() => !Fruit.Active, "the picked fruit did not disappear from the tree");
        Assert.Equal([], Errors);
    }

    /// <summary>In the player's own town, the only fruit tree. In another player's town, a fruit tree from which the player can take fruit.</summary>
    static BuildingFruitTree? Tree => Town.GetAllBuildings().OfType<BuildingFruitTree>()
        .FirstOrDefault(static tree => Town.P_IsInSelfBuildingScene || FruitTreeManager.Instance.GetIsNeedShowFruitFunc(tree.GetBuildingData().p_id) == FarmLandDefine.FruitFuncShow.STEAL);

    /// <summary>
    /// Finds a node by name below all buildings, which suits a town with a single fruit tree. The
    /// node stays in place, and its Active flag tells whether fruit is visible.
    /// </summary>
    static Node Fruit => Town.GetBuildingParent()!.FindDescendant("fruit")!;

    /// <summary>
    /// Null as long as no tree shows its remaining time.
    /// </summary>
    Node? Clock => World.RootNodes.SelectMany(static node => node.GetAll<FruitLeftTimeHeadUI>()).FirstOrDefault()?.Node;

    /// <summary>In another player's town, a field from which the player can take crops.</summary>
    static Building? FieldWithCrops => Town.GetAllBuildings()
        .Find(static building => building is BuildingFarm && FarmLandManager.Instance.GetIsNeedShowFarmFunc(building.GetBuildingData().p_id) == FarmLandDefine.FarmFuncShow.STEAL);

    static List<FarmLandGridVo> Plots => Town.GetFarmLandGrids(Field.GetBuildingData().p_id);

    static int CountMarkers<T>() where T : Component => UIManager.Instance.mainUIUpHeadLayer!.GetAll<T>().Count;
}
