/*
 * Drives the shared LoadingManager and checks its three kinds of display: the mask for running
 * jobs, the transition images and the tearing effect between windows. Jobs start with ShowLoading
 * and end with HideLoading or clearAllLoading, while transitions have their own calls for showing
 * and hiding. Many checks count frames or seconds exactly, so they depend on the durations of the
 * animations.
 */
using Engine;
using LoadingTransferType = Client.LoadingBaseTransferWnd.LoadingTransferType;

namespace Client.Tests.Windows;

public sealed class LoadingTests : WindowFixture
{
    static LoadingManager Loading => LoadingManager.Instance;
    static LoadingWnd Mask => Loading.getWnd()!;
    /// <summary>
    /// The collider is separate from the wheel and the pictures, so the mask can block input while
    /// no wheel is visible.
    /// </summary>
    static bool IsBlocking => Mask.Node.Child("collider").Active;

    [Fact]
    public void Loading_screen_stays_until_all_jobs_and_windows_are_loaded()
    {
        Loading.ShowLoading(LoadingType.CONNECT_SERVER);
        Loading.ShowLoading(LoadingType.CONNECT_SERVER);
        Loading.ShowLoading(LoadingType.OPEN_WND, ["A"]);
        Loading.ShowLoading(LoadingType.OPEN_WND, ["B"]);
        // One call ends the job although it was shown twice, since equal jobs are not counted.
        // Jobs of the type OPEN_WND differ by their argument, so A and B must each be hidden.
        Loading.HideLoading(LoadingType.CONNECT_SERVER);
        Assert.Equal((true, true), (IsBlocking, Mask.IsSpinnerVisible));
        Loading.HideLoading(LoadingType.OPEN_WND, ["A"]);
        Assert.True(IsBlocking);
        Loading.HideLoading(LoadingType.OPEN_WND, ["B"]);
        Assert.Equal((false, false), (IsBlocking, Mask.IsSpinnerVisible));
    }

    [Theory]
    [InlineData(LoadingType.MSG, 0.5)]
    [InlineData(LoadingType.OPEN_WND, 1)]
    public void Loading_wheel_appears_only_after_a_delay_during_the_game(LoadingType type, double seconds)
    {
        Global.gameState = GameState.GAMING;
        Loading.ShowLoading(type, ["A"]);
        // Checks 0.1 seconds before and after the delay. For MSG, that is at 0.4 and 0.6 seconds.
        // Input is blocked from the start.
        RunSeconds(seconds - 0.1);
        Assert.Equal((true, false), (IsBlocking, Mask.IsSpinnerVisible));
        RunSeconds(0.2);
        Assert.True(Mask.IsSpinnerVisible);
        Loading.HideLoading(type, ["A"]);
        World.Step();
        Assert.False(Mask.IsSpinnerVisible);
    }

    [Fact]
    public void Scene_change_shows_a_loading_screen_with_a_hint_for_its_map()
    {
        var map = (map_protoItem)new Samples(1).Row(typeof(map_protoItem), 7);
        // Both entries name hint 2, so the expected text is the same whichever entry is taken.
        map.loadwords = [2, 2];
        var hints = noteword.Instance;
        // The tables must be loaded before ShowLoading, which looks up map 7 and its hint.
        LoadTable(map_proto.Instance, Samples.TableText([map]));
        LoadTable(hints, """{ "2": { "word": "Walls hold longer" } }""");
        Loading.ShowLoading(LoadingType.CHANGE_SCENE, [7]);
        Loading.setPercent(37);
        Assert.Equal((true, "Walls hold longer"), (Mask.CoversScreen, Mask.Hint));
        Assert.Equal("37 %", Mask.Node.FindDescendant("DebugLabel")!.Get<UILabel>()!.Text);
        Assert.True(Loading.isInSceneLoading());
        Loading.clearAllLoading();
        Assert.Equal((false, false), (Mask.CoversScreen, IsBlocking));
    }

    [Theory]
    [InlineData(SceneDefine.SCENE_ID_FIRST_NIGHT, false)]
    [InlineData(SceneDefine.SCENE_ID_MAINCITY, true)]
    public void Loading_screen_before_the_first_night_is_dark(int map, bool hasPicture)
    {
        Loading.ShowLoading(LoadingType.CHANGE_SCENE, [map]);
        // Simulates the next scene's camera, which becomes active while the scene is still loading.
        CameraManager.Instance.setUICameraClearType(false);
        var ground = Mask.Node.Child("groundSp");
        Assert.Equal((true, "black"), (ground.Active, ground.Get<UISprite>()!.SpriteName));
        // The picture may be in either of two nodes, so one active node is enough. Before the
        // first night, both must be inactive.
        Assert.Equal(hasPicture, Mask.Node.Child("BgSp").Active || Mask.Node.Child("nextBgSp").Active);
        Loading.clearAllLoading();
        Assert.False(ground.Active);
    }

    [Fact]
    public void Transition_image_moves_in_and_out_and_calls_back_once()
    {
        var ends = 0;
        // With true, the transition ends by itself: it is still visible after 23 frames, and the
        // 24th frame removes it and runs the callback.
        Loading.ShowLoadTransfer(LoadingTransferType.BATTLE_TO_NEXTBATTLE, true, () => ends++);
        World.Run(23);
        Assert.Equal((0, true), (ends, Loading.GetIsShowLoadingTransfer()));
        World.Run(1);
        Assert.Equal((1, false), (ends, Loading.GetIsShowLoadingTransfer()));
        Loading.HideLoadingTransfer();
        Assert.False(Loading.GetIsShowLoadingTransfer());
    }

    [Fact]
    public void Transition_image_hidden_while_it_loads_disappears_once_it_is_loaded()
    {
        // With false, the image waits for HideLoadingTransfer. The callback fails the test if it
        // runs.
        Loading.ShowLoadTransfer(LoadingTransferType.LEVEL_TO_BATTLE, false, () => Assert.Fail("replaced"));
        World.Run(3);
        Loading.HideLoadingTransfer();
        World.Run(13 + 6);
        // Hiding does not remove the image at once. It is still there 19 frames after the call and
        // gone after the 20th.
        Assert.True(Loading.GetIsShowLoadingTransfer());
        World.Run(1);
        Assert.False(Loading.GetIsShowLoadingTransfer());

        // A transition that is hidden before its template has loaded must never appear. This needs a different type of transition, whose template has
        // not been loaded yet.
        Assets.IsHoldingBack = true;
        Loading.ShowLoadTransfer(LoadingTransferType.VISIT_BUILDINGS, false, null);
        Loading.HideLoadingTransfer();
        Assets.Deliver();
        Assert.False(Loading.GetIsShowLoadingTransfer());
        Loading.ShowLoadTransfer(LoadingTransferType.VISIT_BUILDINGS, false, null);
        // Requests a second type while the assets of the first are still held back. The late
        // delivery of the first must not prevent a transition from being shown.
        Loading.ShowLoadTransfer(LoadingTransferType.BATTLE_TO_NEXTBATTLE, false, null);
        Assets.Deliver();
        Assets.Deliver();
        Assert.True(Loading.GetIsShowLoadingTransfer());
        // Removing the transition must also release its templates, which is checked one frame
        // later.
        Loading.removeLoadingTransfer();
        World.Step();
        Assert.Equal([], LoadedAssets);
    }

    [Fact]
    public void Tearing_effect_plays_between_full_screen_windows()
    {
        var layer = World.Find("UIRoot/WndLayer/TearingWnd")!.Get<TearingWnd>()!;
        Windows.showTearingEffect();
        Assert.True(layer.getIsHadTearing());
        // The effect lasts 22 frames: it still runs after 21, and the next frame ends it and
        // deactivates its node.
        World.Run(21);
        Assert.True(layer.getIsHadTearing());
        World.Run(1);
        Assert.Equal((false, false), (layer.getIsHadTearing(), layer.Node.Active));
    }
}
