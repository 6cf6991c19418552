using System.Numerics;
using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>The player's field under his finger, with the servers' answers.</summary>
public sealed class FarmTouchTests : ClientFixture
{
    const string View = WndNameDefine.FARMLAND_WND, Prize = WndNameDefine.BOX_REWARD_SUCCESS_WND;

    static BuildingCityManager Town => BuildingCityManager.Instance;

    public FarmTouchTests() : base(Client.Tests.Windows.Interface.Build) =>
        SpinUntil(static () => Town.P_IsInBuildingScene && UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city does not stand");

    static Building Field => Town.GetAllBuildings().Find(static building => building is BuildingFarm)!;

    static string Crops => string.Join(' ', Town.GetFarmLandGrids(Field.GetBuildingData().p_id).Select(static plot => plot.p_type));

    /// <summary>What grows where, as it is drawn.</summary>
    static string[] Plants => [.. Town.GetBuildingParent()!.GetAll<MeshView>().Where(static view => view.Mesh?.Name is { } name && (name.EndsWith(".bed") || name.EndsWith(".young")))
        .Select(static view => $"{view.Mesh!.Name} {view.Node.Position:0.0} {view.Node.WorldAngles.Y:0}").Order()];

    void Tap(string path)
    {
        SpinUntil(() => PopWindowManager.Instance.getWndByname(View)?.Node.Child(path) is { ActiveInHierarchy: true } && !LoadingManager.Instance.Jobs.Any(), $"there is no {path}");
        World.Run(30);
        new Hand(World).Click(PopWindowManager.Instance.getWndByname(View)!.Node.Child(path));
    }

    [Fact]
    public void Harvest_sow_and_look_in_the_field()
    {
        SpinUntil(static () => Field.IsFinishedLoad, "the field does not stand");
        Change(static role =>
        {
            foreach (var plot in role.State<Farm>().Fields.Values.First()) plot.Since -= 5 * 3600;
            role.Send(new farmland_reinit_s2c([.. role.State<Farm>().Fields.Select(field => new farmland(field.Key, [.. field.Value.Select((plot, i) => new farmland_grid((byte)(i + 1), plot.Type, plot.Since, [], []))]))]));
        });
        // Its sign calls without anybody looking at the field.
        SpinUntil(static () => FarmLandManager.Instance.GetIsNeedShowFarmFunc(Field.GetBuildingData().p_id) == FarmLandDefine.FarmFuncShow.GAIN, "nothing is ripe");

        var fromAfar = Plants;
        PopWindowManager.Instance.open(View, [Field.GetBuildingData()]);
        SpinUntil(() => !LoadingManager.Instance.Jobs.Any() && Plants.Length == fromAfar.Length, "no plants are seen from near");
        Assert.Equal((4, string.Join('\n', fromAfar)), (fromAfar.Length, string.Join('\n', Plants)));
        Tap("bottomright/selfnode/normal/gainBtn");
        SpinUntil(static () => PopWindowManager.Instance.isOpen(Prize), "there is no harvest");
        Assert.Equal("0 2 3 4", Crops);
        PopWindowManager.Instance.hide(Prize, false);

        Tap("bottomright/selfnode/normal/cropBtn");
        SpinUntil(static () => PopWindowManager.Instance.getWndByname(View)!.Node.GetAll<BaseItemCell>().Any(static cell => cell.Node.ActiveInHierarchy), "there are no seeds");
        World.Run(30);
        new Hand(World).Click(PopWindowManager.Instance.getWndByname(View)!.Node.GetAll<BaseItemCell>().First(static cell => cell.Node.ActiveInHierarchy).Node.Child("item"));
        SpinUntil(static () => Crops == "1 2 3 4", "nothing is sown");

        // A tap on a plot tells what grows there.
        var crop = World.TopNodes.SelectMany(static node => node.GetAll<BoxCollider>()).First(static box => box.Node.Layer == Layer.Crop).Node;
        World.Run(60);
        var pixel = CameraManager.Instance.GetWorldCamera()!.View.ToScreen(crop.Position).AsVector2();
        World.Ui.Input.ReportPress(pixel);
        World.Step();
        World.Ui.Input.ReportRelease(pixel);
        World.Step();
        SpinUntil(static () => UIManager.Instance.mainUIUpHeadLayer!.GetAll<BuildingCropHeadUI>().Any(), "no sign tells of the crop");

        PopWindowManager.Instance.hide(View, false);
        World.Run(30);
        Assert.DoesNotContain(World.TopNodes.SelectMany(static node => node.GetAll<BoxCollider>()), static box => box.Node.Layer == Layer.Crop);
        Assert.Equal([], Errors);
    }
}
