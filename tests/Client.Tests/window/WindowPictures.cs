using Engine;
using Pictures;

namespace Client.Tests.Windows;

public sealed class WindowPictures : WindowFixture
{
    void Draw(string name, Action open, int frames = 20) => PictureTest.Run(() =>
    {
        World.Enter();
        using var screen = PictureTest.Open(World);
        GameTemplates.Shared.Create("UI/Login/LoginBg", UIManager.Instance.mainUILayer);
        World.Step();
        open();
        screen.Run(frames, PictureTest.FileOf(name));
    });

    [Fact]
    public void Screenshot_of_a_question() => Draw("question", () => DialogManager.Instance.showDialog(
        "Finish the Robot Works now? The builders still need 2 h 14 min.", null, null, ["Finish", "Not now"]));

    [Fact]
    public void Screenshot_of_a_price_dialog() => Draw("price", () => DialogManager.Instance.ShowCommonDialog(new DialogArgs
    {
        info = "Mend the east gate? It stood well until <2> ran out.", showBtnType = DialogShowBtnType.ITEM,
        itemList = [new IntegerList { list = [2, 1200] }, new IntegerList { list = [4, 300] }],
    }));

    [Fact]
    public void Screenshot_of_an_amount_dialog() => Draw("count", () =>
    {
        Entry.RunScript("function getLuaWndPrefabPath(name) return { 'Prefabs/UI/MessageBox/MultiUseWnd.prefab' } end");
        Windows.open(WndNameDefine.MULTI_USE_WND, [new MultiUseVo { p_titleStr = "How many soups?", p_haveNumStr = "You own 24", p_haveNum = 24, p_useLimitNum = 20 }]);
    });

    [Fact]
    public void Screenshot_of_a_help_page() => Draw("help", () => Windows.open(WndNameDefine.EXPLAIN_WND, [(int)ExplainDefine.ExplainType.BATTLE_PREPARE]));

    [Fact]
    public void Screenshot_of_the_loading_screen() => Draw("loading-scene", () =>
    {
        LoadingManager.Instance.ShowLoading(LoadingType.CHANGE_SCENE);
        LoadingManager.Instance.setPercent(37);
    });

    [Fact]
    public void Screenshot_of_the_tearing_effect() => Draw("tearing", Windows.showTearingEffect, frames: 18);

    [Fact]
    public void Screenshot_of_a_transition() => Draw("transfer", () =>
        LoadingManager.Instance.ShowLoadTransfer(LoadingBaseTransferWnd.LoadingTransferType.BATTLE_TO_NEXTBATTLE, false, null), frames: 8);
}
